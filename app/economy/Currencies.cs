namespace Corvelle;

internal static class Currencies
{
    /// <summary>What answers, prices and rewards call them.</summary>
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

    /// <summary>What stands for an amount in the descriptions of the shop.</summary>
    public static string GetCurrencyLocalizationToken(CurrencyTypeEnum type) => type switch
    {
        CurrencyTypeEnum.Energy => "{energy}",
        CurrencyTypeEnum.Diamond => "{diamond}",
        _ => "",
    };
}
