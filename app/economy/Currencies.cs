namespace Corvelle;

internal static class Currencies
{
    public enum CurrencyTypeEnum { Undefined, Energy, Diamond }
}
