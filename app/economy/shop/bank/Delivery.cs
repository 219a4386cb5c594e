using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Brings what was paid in the store. The game server gives it, and only then is the store told that the payment is complete: until
/// then it speaks of it at each start.
/// </summary>
internal sealed class Delivery(Bank bank, IStore store)
{
    private const double SecondsToRepeatReport = 10;

    /// <summary>Who has paid hasn't seen yet what came of it: prices may still stand where she reads.</summary>
    private readonly List<PurchaseData> _pending = [];

    /// <summary>It is paid, and comes by itself.</summary>
    public bool IsBringing(PurchaseData purchase) => _pending.Exists(purchase.IsPaidBy);

    public void Begin(PurchaseData purchase)
    {
        OpenPurchases.Keep(purchase.Payment!, purchase);
        _pending.Add(purchase);
        VantorRoutineHost.Start(Deliver(purchase));
    }

    /// <summary>Who reads can see what comes, or hear why it doesn't: one thing after the other.</summary>
    private bool CanShow() => bank.CurrentPurchaseState == Bank.PurchaseState.READY && bank.IsPlayerConnected()
        && !LoadingManager.Instance.IsLoading() && UI_ItemPurchased.Instance != null && ReadyForMessage.AfterMessage();

    /// <summary>
    /// While the server or the reader is away, nobody waits, and something else can be bought. She sees what came when she is back,
    /// with the balances of that moment.
    /// </summary>
    private async Coroutine Deliver(PurchaseData purchase)
    {
        bool IsAwaited() => purchase.IsReaderHere && CanShow();
        await Wait.Until(CanShow);
        purchase.NameReader();
        var answer = await ReportAtOnce(purchase);
        if (answer == null && purchase.IsReaderHere && !OpenPurchases.IsRefused(purchase.Payment!))
            Bank.TellItComes();
        while (answer == null || !IsAwaited())
        {
            await (answer == null ? Wait.RealSeconds(SecondsToRepeatReport) : Wait.Until(IsAwaited));
            answer = await Report(purchase);
        }
        Show(purchase, answer);
    }

    /// <summary>The reader has just paid, or the app has just begun: she waits for the answer.</summary>
    private async Coroutine<Json?> ReportAtOnce(PurchaseData purchase)
    {
        bank.CurrentPurchaseState = Bank.PurchaseState.VALIDATING;
        try
        {
            using var cover = LoadingManager.Instance.Cover();
            return await Report(purchase);
        }
        finally
        {
            bank.CurrentPurchaseState = Bank.PurchaseState.READY;
        }
    }

    private async Coroutine<Json?> Report(PurchaseData purchase)
    {
        var payment = purchase.Payment!;
        var answer = await Bank.Report(purchase, payment.TransactionId);
        if (answer?["deleted"].HasValue == true && purchase.IsReaderHere)
            return null;                         // she is being given another save
        if (Bank.IsGranted(answer))
        {
            store.Complete(payment);
            OpenPurchases.Forget(payment);
        }
        return answer;
    }

    /// <summary>What the server refuses stays open in the store: it is the reader's money. She is told once, and not at each start.</summary>
    private void Show(PurchaseData purchase, Json answer)
    {
        _pending.Remove(purchase);
        if (Bank.IsGranted(answer))
        {
            Bank.FinalizePurchase(purchase, answer);
            return;
        }
        var payment = purchase.Payment!;
        Log.Error(nameof(Bank.ProcessPurchase), $"The game server refuses {purchase.ShopItemId}, paid as {payment.Product.Id}: {answer["error"].Text}");
        if (OpenPurchases.NoteRefusal(payment))
            Bank.Refuse(purchase, answer);
    }
}
