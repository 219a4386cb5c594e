namespace Corvelle;

/// <summary>
/// The platform's store, as the bank uses it. At each start the store reports the payments that aren't completed yet,
/// so that nothing is lost if the app ends in between.
/// </summary>
internal interface IStore
{
    /// <summary>Opens the store. The bank is notified of the result, and of each payment that isn't completed.</summary>
    /// <param name="products">Ids of the products to sell.</param>
    public void Open(Bank bank, IEnumerable<string> products);

    /// <summary>Null if the store doesn't have the product, or it wasn't passed to <see cref="Open"/> or <see cref="Fetch"/>.</summary>
    public StoreProduct? Find(string id);

    /// <summary>Adds products to those on sale.</summary>
    /// <param name="failed">Called with the reason.</param>
    public void Fetch(IReadOnlyCollection<string> products, Action fetched, Action<string> failed);

    /// <summary>Asks the reader to pay. The bank is notified of the payment, or of the reason why there was none.</summary>
    public void Buy(StoreProduct product);

    /// <summary>Call when the reader has got what she paid for.</summary>
    public void Complete(Payment payment);

    /// <summary>Reports all earlier purchases again.</summary>
    /// <param name="done">Called with true if the store has begun to report them.</param>
    /// <returns>False if the platform doesn't support this.</returns>
    public bool Restore(Action<bool> done);
}

internal enum PurchaseFailureReason { UserCancelled, PaymentDeclined, ProductUnavailable, AlreadyOwned }
