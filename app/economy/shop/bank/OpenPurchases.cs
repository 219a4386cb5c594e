using Corvelle.Engine;

namespace Corvelle;

/// <summary>What was paid in the store and isn't delivered yet, by transaction. A later purchase must not take its place.</summary>
internal static class OpenPurchases
{
    private const string Refused = "refused";

    private static Json All => Json.Parse(MyPrefs.GetString(VantorPrefs.OPEN_PURCHASES), VantorPrefs.OPEN_PURCHASES) is { Kind: JsonKind.Object } known ? known : new();

    /// <returns><see cref="Json.None"/> for one that nobody has kept.</returns>
    public static Json Find(Payment payment) => All[payment.TransactionId];

    public static void Keep(Payment payment, PurchaseData purchase)
    {
        if (!Find(payment).HasValue)
            Set(payment, purchase.serializeToJSONNode());
    }

    /// <summary>She was told that it doesn't come.</summary>
    public static bool IsRefused(Payment payment) => Find(payment)[Refused].HasValue;

    /// <summary>The game server doesn't give it.</summary>
    /// <returns>False when that was known already.</returns>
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
