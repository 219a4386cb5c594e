using System.Globalization;

namespace Corvelle;

/// <summary>Something that the store sells.</summary>
/// <param name="Id">Starts with the bundle id of the app.</param>
/// <param name="IsoCurrencyCode">Three letters.</param>
/// <param name="IsAvailable">Whether it can be bought now.</param>
internal sealed record StoreProduct(string Id, decimal Price, string IsoCurrencyCode, string LocalizedDescription, bool IsAvailable = true)
{
    /// <summary>The price as text, in the format of the reader's language.</summary>
    public string LocalizedPrice
    {
        get
        {
            var format = (NumberFormatInfo)DateParser.GetCurrentCultureInfo().NumberFormat.Clone();
            format.CurrencySymbol = IsoCurrencyCode == "EUR" ? "€" : IsoCurrencyCode;
            return Price.ToString("C", format);
        }
    }
}

/// <summary>A payment for one product.</summary>
internal sealed record Payment(string TransactionId, StoreProduct Product);
