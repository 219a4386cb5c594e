namespace Corvelle;

/// <summary>
/// The platform's store, as the bank needs it. What was paid is told again at each start until it is completed,
/// so nothing is lost when the app ends in between.
/// </summary>
internal interface IStore
{
    /// <summary>The bank hears whether the store has opened, then of each payment that wasn't completed.</summary>
    /// <param name="products">What it is to sell.</param>
    public void Open(Bank bank, IEnumerable<string> products);

    /// <summary>None for a product that it was never asked to sell, or doesn't know.</summary>
    public StoreProduct? Find(string id);

    /// <summary>Adds products to those on sale.</summary>
    /// <param name="failed">Gets a reason.</param>
    public void Fetch(IReadOnlyCollection<string> products, Action fetched, Action<string> failed);

    /// <summary>Asks the reader to pay. The bank hears of the payment, or why there was none.</summary>
    public void Buy(StoreProduct product);

    /// <summary>The reader has got what she paid for.</summary>
    public void Complete(Payment payment);

    /// <summary>Tells again of all that was ever bought.</summary>
    /// <param name="done">Gets whether that has begun.</param>
    /// <returns>False where the platform knows no such thing.</returns>
    public bool Restore(Action<bool> done);
}

internal enum PurchaseFailureReason { UserCancelled, PaymentDeclined, ProductUnavailable, AlreadyOwned }
