namespace Corvelle;

internal static class Currencies
{
    /// <summary>The keys of the currencies in server answers, prices and rewards.</summary>
    public static readonly (string Key, CurrencyTypeEnum Type)[] CurrencyKeys = [("nrg", CurrencyTypeEnum.Energy), ("diam", CurrencyTypeEnum.Diamond)];

    public enum CurrencyTypeEnum { Undefined, Energy, Diamond }

    public static string? GetCurrencyKeyFromType(CurrencyTypeEnum type)
    {
        string? key = Array.Find(CurrencyKeys, entry => entry.Type == type).Key;
        if (key == null)
            Log.Error("No key for currency !", $"{type}");
        return key;
    }

    public static CurrencyTypeEnum GetCurrencyTypeFromKey(string key)
    {
        var type = Array.Find(CurrencyKeys, entry => entry.Key == key).Type;
        if (type == CurrencyTypeEnum.Undefined)
            Log.Error("Currency key not found !", key);
        return type;
    }

    /// <summary>The placeholder for an amount of this currency in the descriptions of shop items.</summary>
    public static string GetCurrencyLocalizationToken(CurrencyTypeEnum type) => type switch
    {
        CurrencyTypeEnum.Energy => "{energy}",
        CurrencyTypeEnum.Diamond => "{diamond}",
        _ => "",
    };
}
