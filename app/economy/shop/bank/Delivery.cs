using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Delivers what was paid in the store. A payment is completed in the store only when the game server has credited the item; until then the
/// store reports it again at each start of the app.
/// </summary>
internal sealed class Delivery(Bank bank, IStore store)
{
    private const double SecondsToRepeatReport = 10;

    /// <summary>Paid purchases whose result hasn't been shown yet. Some page may still offer them to the reader.</summary>
    private readonly List<PurchaseData> _pending = [];

    /// <summary>Whether the item is paid already and will be delivered without another purchase.</summary>
    public bool IsBringing(PurchaseData purchase) => _pending.Exists(purchase.IsPaidBy);

    public void Begin(PurchaseData purchase)
    {
        OpenPurchases.Keep(purchase.Payment!, purchase);
        _pending.Add(purchase);
        VantorRoutineHost.Start(Deliver(purchase));
    }

    /// <summary>Whether the result of a purchase can be shown now: the reader is connected, and sees no other message.</summary>
    private bool CanShow() => bank.CurrentPurchaseState == Bank.PurchaseState.READY && bank.IsPlayerConnected()
        && !LoadingManager.Instance.IsLoading() && UI_ItemPurchased.Instance != null && ReadyForMessage.AfterMessage();

    /// <summary>
    /// If the server can't be reached, or another reader uses the app, the delivery continues in the background, and other items can be bought.
    /// After such a delay the purchase is reported once more before the result is shown, because the answer contains the current balances.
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

    /// <summary>Reports the purchase for the first time. The reader has just paid or started the app, so the screen is covered meanwhile.</summary>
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
            return null;                         // the reader's save was deleted, and she is getting another one
        if (Bank.IsGranted(answer))
        {
            store.Complete(payment);
            OpenPurchases.Forget(payment);
        }
        return answer;
    }

    /// <summary>Shows the result. A refused payment stays open in the store, where the reader can get her money back. She is told only once.</summary>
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
