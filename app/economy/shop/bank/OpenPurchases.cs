using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stores the purchases that are paid and not delivered yet. Each has its transaction as key, so that a later one doesn't overwrite it.</summary>
internal static class OpenPurchases
{
    private const string Refused = "refused";

    private static Json All =>
        Json.Parse(MyPrefs.GetString(VantorPrefs.OPEN_PURCHASES), VantorPrefs.OPEN_PURCHASES) is { Kind: JsonKind.Object } known ? known : new();

    /// <returns><see cref="Json.None"/> if the payment isn't stored.</returns>
    public static Json Find(Payment payment) => All[payment.TransactionId];

    public static void Keep(Payment payment, PurchaseData purchase)
    {
        if (!Find(payment).HasValue)
            Set(payment, purchase.serializeToJSONNode());
    }

    /// <summary>Whether the reader was told that the game server has refused the item.</summary>
    public static bool IsRefused(Payment payment) => Find(payment)[Refused].HasValue;

    /// <summary>Stores that the game server has refused the item.</summary>
    /// <returns>False if that was stored before.</returns>
    public static bool NoteRefusal(Payment payment)
    {
        if (IsRefused(payment))
            return false;
        var purchase = Find(payment);
        purchase[Refused] = true;
        Set(payment, purchase);
        return true;
    }

    public static void Forget(Payment payment) => Set(payment, Json.None);

    private static void Set(Payment payment, Json purchase)
    {
        var all = All;
        all[payment.TransactionId] = purchase;
        MyPrefs.SetString(VantorPrefs.OPEN_PURCHASES, all.Count == 0 ? null : $"{all}");
    }
}
