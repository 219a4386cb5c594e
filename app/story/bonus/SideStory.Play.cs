/*
 * Handles a tap on a side story: depending on the stored progression status, it says where the
 * story is found, reports that an event is over, asks before opening, or starts a purchase.
 * Purchases go from ConfirmPayment through startPurchase, which compares the price with the
 * reader's balance before it hands over to Bank. Openings go through a popup to Launch or, for an
 * uncompleted story in the single-story app, to Progression. The popups take callbacks, so these
 * methods return before the reader has answered, and a missing popup instance means that nothing
 * happens.
 */
namespace Corvelle;

/// <summary>Opens or buys a side story when the reader taps it.</summary>
internal partial class SideStory
{
    /// <param name="packShopItem">The pack with all side stories of the book; null if it isn't offered.</param>
    /// <param name="sideStoryShopItem">The item that contains only this story.</param>
    public void ConfirmPlay(ShopItem? packShopItem, ShopItem? sideStoryShopItem)
    {
        // Runs before the branch, so a story counts as seen after any tap, even if it is still
        // locked.
        ClearNotifications();
        switch (_progressionType)
        {
            // Paid for but not found yet: there is nothing left to buy, so the reader only learns
            // where to find it.
            case ProgressionType.Locked_paid:
                UI_Alert.StaticDisplay(null, PlaceToFind);
                break;
            case ProgressionType.Available_paid or ProgressionType.Completed:
                LaunchSideStory();
                break;
            case ProgressionType.In_progress:
                LaunchSideStoryInProgress();
                break;
            // The guard applies to both statuses, so an expired event story can't be bought, found
            // or not. One that is already paid, begun or completed matches an earlier case and
            // still opens.
            case ProgressionType.Locked or ProgressionType.Available_not_paid when this is EventStory { IsExpired: true }:
                UI_Alert.StaticDisplay(static () => AIOExtraEventOverview.Instance?.RefreshIfOutdated(), i18n.Translate("EVENT_OVER"));
                break;
            default:
                // Only unpaid stories get here, found or not.
                ConfirmPayment(packShopItem, sideStoryShopItem);
                break;
        }
    }

    /// <summary>Used in the single-story app: buys the pack after a question.</summary>
    public static void ConfirmPaymentPack(ShopItem shopItem, AbstractBook hostBook) => UI_Confirm.Instance?.Display(
        () =>
        {
            // Checked only once the reader has confirmed; in the aio build the answer leads to a
            // log entry and no purchase.
            if (ConfigSettings.Settings.aioBuild)
                Log.Error(nameof(ConfirmPaymentPack), "Inconsistency: ConfirmPaymentPack is supposed to be used on standalone only.");
            else
                Bank.Instance.StartPurchase(hostBook.IsAIOBook, shopItem, 0, hostBook.BookGame.ID, hostBook.ID);
        },
        null, i18n.Translate("SIDESTORY_PAY_CONFIRM_PACK"), WithPrice("SIDESTORY_PAY_CONFIRM_PACK_BUTTON", shopItem), i18n.Translate("CANCEL"));

    public void startPurchase(bool isShopItemPack, ShopItem? shopItem)
    {
        // ConfirmPayment passes a missing item on to this check instead of reporting it itself.
        if (shopItem == null)
        {
            Log.Error("startPurchase: ", "shopItem is null.");
            return;
        }
        // Too low a balance ends the purchase here, and Bank isn't called.
        if (!CurrencyManager.Instance.HasCost(shopItem.Cost))
        {
            OpenMiniShop(shopItem);
            return;
        }
        // A pack is booked as number 0 on the host book of the parent, a single story under its
        // own number and ID. The third story of a game, for example, is sent as 3 with its own ID.
        Bank.Instance.StartPurchase(
            HostBook.IsAIOBook, shopItem, isShopItemPack ? 0 : Index, HostBook.BookGame.ID, isShopItemPack ? _bookParent.HostBook.ID : ID);
    }

    /// <summary>Opens the story after a question.</summary>
    public void LaunchSideStory() => UI_Confirm.Instance?.Display(
        () =>
        {
            ClearNotifications();                // including the mark of a purchase that was made a moment ago
            if (ConfigSettings.Settings.aioBuild || IsCompleted)         // a completed story starts again
            {
                Launch(reset: false);
                return;
            }
            // In this app the story player already exists, and only has to request the other story.
            SendTrackingEventSideStoryStart();
            // The event is sent before this call, while the reader's position is still the one
            // from which she started the story.
            Progression.SetCurrentStory(Index, reload: true);
            UI_Chapters.Instance?.Hide();
        },
        null, PlayQuestion(), i18n.Translate("JOUER"), i18n.Translate("CANCEL"));

    /// <summary>Asks whether to continue or to start again.</summary>
    public void LaunchSideStoryInProgress() => UI_PopupChoice.Instance?.Display(
        () => Launch(reset: false),
        () => UI_Confirm.Instance?.Display(() => Launch(reset: true), LaunchSideStoryInProgress, i18n.Translate("SIDESTORY_RESET_ASK")), null,
        PlayQuestion(), i18n.Translate("CHAPTER_CONTINUE"), i18n.Translate("CHAPTER_RESET"), null);

    public void SendTrackingEventSideStoryStart()
    {
        // A story without a chapter is available from the start, and is counted in season 1.
        int season = Chapter?.Season.SeasonIndex ?? 1;
        string book = BookGame.DisplayName;
        TrackingSpooler.Instance.TrackCustomEvent(
            TrackingEvents.SIDESTORY_START, new() { ["velamyID"] = Index, ["progressSeason"] = season, ["book"] = book }, book: this);
        // This event identifies the story by ID, the one above by its number within the game: a
        // story with ID 12 and number 3 is sent as SS_BOOK_12 here and as 3 there.
        TrackingSpooler.Instance.TrackCustomEvent(
            TrackingEvents.BOOK_START,
            new() { ["progressSeason"] = season, ["book"] = book, ["type"] = $"{Type}", ["ss_book_id"] = $"SS_BOOK_{ID}" },
            trackCurrentEnergy: true, trackCurrentBookAndSeason: true, book: this);
    }

    private static void OpenMiniShop(ShopItem item)
    {
        // Outside the aio build the call has no effect.
        if (ConfigSettings.Settings.aioBuild)
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, null);
    }

    private void ConfirmPayment(ShopItem? pack, ShopItem? unit)
    {
        void Buy() => startPurchase(isShopItemPack: false, unit);
        // Stays empty without a pack and for event stories, which makes IsPackAvailable return
        // false, so that only the single item is offered.
        var together = pack == null || IsEventStory ? [] : BookGame.VelamyStories.Where(pack.Brings).ToList();
        bool isChoice = IsPackAvailable(together);
        // Buys without a question if the story is already found and there is no pack to choose. If
        // it isn't found yet, the reader is first told where it is, since paying may not reveal
        // it.
        if (unit == null || !CurrencyManager.Instance.HasCost(unit.Cost) || !isChoice && IsUnlocked)
            Buy();                               // with too few diamonds this opens the shop
        else if (!isChoice)
            UI_Confirm.Instance?.Display(Buy, null, PlaceToFind, unit.Cost.GetPriceText().TintIcons(Theme.Palette.OnAccent), i18n.Translate("CANCEL"));
        else
        {
            // The number in the warning is that of the book's stories in the pack: with four of
            // them, {X} becomes 4. A story that isn't found yet gets its place in front of the
            // question.
            string question = $"{i18n.Translate("SIDESTORY_PAY_CONFIRM")}\n{i18n.Translate("SIDESTORY_PAY_WARNING").ReplaceAll("{X}", $"{together.Count}")}";
            UI_PopupChoice.Instance?.Display(
                Buy, () => startPurchase(isShopItemPack: true, pack), null, IsUnlocked ? question : $"{PlaceToFind}\n{question}",
                WithPrice("SIDESTORY_PAY_CONFIRM_UNIT_BUTTON", unit).TintIcons(Theme.Palette.OnAccent),
                WithPrice("SIDESTORY_PAY_CONFIRM_PACK_BUTTON", pack!), null);
        }
    }

    private static string WithPrice(string key, ShopItem item) => i18n.Translate(key).ReplaceAll("{price}", item.Cost.GetPriceText());

    /// <summary>Names the season, too, if it isn't the first, as chapter numbers start again in each season.</summary>
    private string PlaceToFind => i18n.Translate("SIDESTORY_TOUNLOCK").ReplaceAll("$chapter", Chapter is { Season: { SeasonIndex: > 1 } season } chapter
        ? $"{chapter.RelativeSeasonId} ({season.DisplayName})"
        : $"{Chapter?.RelativeSeasonId ?? 1}");

    private string PlayQuestion() => i18n.Translate("SIDESTORY_PLAY_CONFIRM").ReplaceAll("$name", DisplayName);

    /// <summary>
    /// With reset the story starts over; LaunchSideStoryInProgress passes true only after a second
    /// confirmation.
    /// </summary>
    private void Launch(bool reset)
    {
        new SideStoryLaunch(this, reset).Start();
        UI_Chapters.Instance?.Hide();
    }
}
