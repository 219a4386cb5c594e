using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Stands in for a phone's store on the desktop: a price list, a panel that asks the reader to pay, and a file with the open payments.
/// Nothing is charged. A payment is written to the file before the bank is notified, and removed when it is complete.
/// </summary>
internal sealed class DesktopStore : IStore
{
    private readonly Json _priceList = Json.Parse(Resources.Instance.Text("files/config/store"), "The store's price list");
    private readonly JsonFile _book = new(DataFolder.Instance.PathOf("store.json"));
    private readonly HashSet<string> _onSale = [];
    private Bank _bank = null!;

    public void Open(Bank bank, IEnumerable<string> products)
    {
        _bank = bank;
        Add(products);
        VantorRoutineHost.Start(Open());
    }

    public StoreProduct? Find(string id) => _onSale.Contains(id) ? Read(id) : null;

    public void Fetch(IReadOnlyCollection<string> products, Action fetched, Action<string> failed)
    {
        Add(products);
        fetched();
    }

    public void Buy(StoreProduct product)
    {
        void Fail(PurchaseFailureReason reason) => _bank.OnPurchaseFailed(product, reason);
        StorePanel.Open(product, EntryOf(product.Id)["image"].AsText(), () =>
        {
            var payment = new Payment($"{Guid.NewGuid():N}", product);
            if (Note(payment.TransactionId, product.Id))
                _bank.ProcessPurchase(payment);
            else
                Fail(PurchaseFailureReason.PaymentDeclined);
        }, Fail);
    }

    public void Complete(Payment payment) => Note(payment.TransactionId, Json.None);

    /// <summary>Not supported, because this store has no products that can be restored.</summary>
    public bool Restore(Action<bool> done) => false;

    private async Coroutine Open()
    {
        await Wait.Frame;
        foreach (var (transaction, product) in _book.Read().Members)
            _bank.ProcessPurchase(new(transaction, Read(product.AsText())));
        _bank.OnInitialized();
    }

    private bool Note(string transaction, Json product)
    {
        var book = _book.Read();
        book[transaction] = product;
        return _book.Write(book);
    }

    private void Add(IEnumerable<string> products) => _onSale.UnionWith(products.Where(id => EntryOf(id).HasValue));

    /// <summary>All apps share the price list, so its keys have no bundle id, except for products that one of the apps sells at a price of its own.</summary>
    private Json EntryOf(string id) => _priceList[id] is { HasValue: true } own ? own : _priceList[id.Split('.')[^1]];

    private StoreProduct Read(string id)
    {
        var entry = EntryOf(id);
        decimal price = decimal.Parse(entry["price"].Text ?? "0", CultureInfo.InvariantCulture);
        string description = entry["text"].Text is { } key ? i18n.Translate(key) : entry["description"].AsText();
        return new(id, price, entry["currency"].AsText(), description);
    }
}
