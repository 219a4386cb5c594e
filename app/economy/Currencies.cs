namespace Corvelle;

internal static class Currencies
{
    /// <summary>What answers, prices and rewards call them.</summary>
    public static readonly (string Key, CurrencyTypeEnum Type)[] CurrencyKeys = [("nrg", CurrencyTypeEnum.Energy), ("diam", CurrencyTypeEnum.Diamond)];

    public enum CurrencyTypeEnum { Undefined, Energy, Diamond }
}
