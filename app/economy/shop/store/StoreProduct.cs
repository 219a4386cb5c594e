using System.Globalization;

namespace Corvelle;

/// <summary>Something that the store sells.</summary>
/// <param name="Id">The app's own id comes first.</param>
/// <param name="IsoCurrencyCode">Three letters.</param>
/// <param name="IsAvailable">It can be bought just now.</param>
internal sealed record StoreProduct(string Id, decimal Price, string IsoCurrencyCode, string LocalizedDescription, bool IsAvailable = true)
{
    /// <summary>As it is written in the reader's language.</summary>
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

/// <summary>One product that was paid for once.</summary>
internal sealed record Payment(string TransactionId, StoreProduct Product);
