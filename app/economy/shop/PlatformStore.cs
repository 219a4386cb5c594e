namespace Corvelle;

/// <summary>The store of a phone, as it is on a desktop: a question with a price. Nothing is charged.</summary>
internal static class PlatformStore
{
    private static readonly Dictionary<string, string> _prices = new() { ["secretscene"] = "€ 0.99", ["sidestory"] = "€ 1.99", ["sidestories"] = "€ 4.99" };

    public static string PriceOf(string product) => _prices.GetValueOrDefault(product, "");

    public static bool Sells(string product) => _prices.ContainsKey(product);

    /// <param name="failed">Gets whether the store has failed; else the reader has changed her mind.</param>
    public static void Buy(string product, Action bought, Action<bool> failed)
    {
        static string Translate(string key) => i18n.GetInstance().getTranslation(key);
        string question = Translate("STORE_BUY").Replace("{X}", PriceOf(product));
        if (ConfigSettings.Settings.testBuild)
            UI_PopupChoice.Instance?.Display(bought.Invoke, () => failed(true), () => failed(false), question, Translate("BUY"), "Fail", null);
        else
            UI_Confirm.Instance?.Display(bought.Invoke, () => failed(false), question, Translate("BUY"), Translate("CANCEL"));
    }
}
