/*
 * Ties a row to a bonus story, its own offer in the shop and the offer for all stories. SetData
 * changes the story and its subscriptions, then goes through SetOffers to UpdateUI; a change of
 * the story calls UpdateUI directly. A countdown runs separately for event stories: Show starts
 * it, it writes the remaining time each second, and it asks UI_Chapters to remove the row when the
 * time is over.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button of a bonus story. Shows what it costs, how far it was read, and how long an event story can still be bought.</summary>
internal sealed partial class UI_ItemSideStoryButton : VantorUI
{
    /// <summary>
    /// Must equal one of the names that the notification widget is created with.
    /// </summary>
    private const string Completed = $"sidestory_{nameof(SideStory.NotificationType.Completed)}";

    private ShopItem? _shopItem;
    private ShopItem? _packShopItem;

    public SideStory? Data { get; private set; }

    public NotificationWidget NotificationWidget => _notificationWidget;

    /// <param name="packShopItem">The offer to buy all stories of the game; null if there is none.</param>
    public void SetData(SideStory story, ShopItem? packShopItem)
    {
        // The same story returns early, and its offers aren't updated either; call SetOffers for
        // that.
        if (story == Data)
            return;
        Data?.OnStateChange -= UpdateUI;
        Data = story;
        story.OnStateChange += UpdateUI;
        _notificationWidget.ListenOnlyTo(story.NotificationsHandler);
        _thumbnail.Expect(story.GetAsyncThumbnail);
        // Comes last, because it looks up the price by the ID of the new story and then refreshes
        // the row.
        SetOffers(packShopItem);
    }

    /// <summary>Sets the offer for all stories, and updates the price of this one.</summary>
    public void SetOffers(ShopItem? packShopItem)
    {
        _packShopItem = packShopItem;
        // Null if there is no story; UpdateStatus then shows no price.
        _shopItem = Data == null ? null : ShopModel.Instance.GetSideStoryShopItemForId(Data.ID);
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (Data is not { } story)
            return;
        UpdateThumbnail(story);
        UpdateStatus(story);
        UpdateTexts(story);
        UpdateStatusIcon(story);
    }

    public void Click() => Data?.ConfirmPlay(_packShopItem, _shopItem);

    public override void Show()
    {
        base.Show();
        StartEventStoryCountDown();              // the countdown isn't updated while the button is hidden
        Data?.NotificationsHandler.RemoveNotification(Completed);      // the reader sees now that the story is completed
    }

    /// <summary>
    /// Started under the method's name, which PauseEventStoryCountDown needs to stop it.
    /// </summary>
    public void StartEventStoryCountDown() => StartRoutine(nameof(UpdateEventStoryCountdown), UpdateEventStoryCountdown());

    public void PauseEventStoryCountDown() => StopRoutine(nameof(UpdateEventStoryCountdown));

    protected override void OnCreate()
    {
        base.OnCreate();
        WhenDestroyed(() => Data?.OnStateChange -= UpdateUI);
    }

    protected override void OnLocalizeEventHandler()
    {
        if (Data is not { } story)
            return;
        UpdateTexts(story);
        UpdateStatus(story);
    }

    private void UpdateThumbnail(SideStory story)
    {
        Material.Apply(story.IsUnlocked ? null : GetDisabledMaterial(), _thumbnail);
        // Keeps the current alpha, so a refresh doesn't make a picture appear that is still
        // transparent or fading in.
        _thumbnail.Color = (story.IsUnlocked ? Color.White : Theme.Off).WithAlpha(_thumbnail.Color.A);
    }

    private void UpdateStatus(SideStory story)
    {
        _paidStatusImage.SpriteID = story.ProgressionStatus switch
        {
            SideStory.ProgressionType.Locked or SideStory.ProgressionType.Locked_paid => UISprite.Container,
            SideStory.ProgressionType.Available_not_paid => UISprite.Button_Off,
            _ => UISprite.Button_On,
        };
        // UpdateStatus runs on each change, so the line is only faded in if it isn't at its end
        // already.
        if (story.IsCompleted && _completedStatus.Progression != TweenUIBase.ProgressionType.Destination)
            _completedStatus.PlayForward();
        // Both are needed: a story that can be bought but has no shop item shows no price, and
        // then no expiry either.
        bool hasPrice = story.IsPurchasable && _shopItem != null;
        _paidStatusBannerLabel.Text = hasPrice ? _shopItem!.Cost.GetPriceText() : i18n.Translate("PAID");
        _paidStatusBannerLabel.Owner.Parent!.Active = hasPrice;
        _expireStatusBannerLabel.Owner.Parent!.Active = hasPrice && story.IsEventStory;
    }

    private void UpdateTexts(SideStory story) => (_titleLabel.Text, _textLabel.Text) = (story.DisplayName, story.DisplayDescription);

    /// <summary>
    /// The icon to unlock is at 3 and the open one at 2. Other states use their own number as the
    /// index, so their values must match the order of the icons.
    /// </summary>
    private void UpdateStatusIcon(SideStory story) => _statusIcons.SetActiveChildOnly(story.ProgressionStatus switch
    {
        SideStory.ProgressionType.Available_not_paid => 3,
        SideStory.ProgressionType.Available_paid => 2,
        var other => (int)other,
    });

    private async Coroutine UpdateEventStoryCountdown()
    {
        // Other stories have no expiration date, so the routine ends at once.
        if (Data is not EventStory story)
            return;
        // The time is computed from the clock on each pass, so delays don't add up. With 2.5
        // seconds left it writes about 2.5, 1.5 and 0.5, then gets a negative number and stops. A
        // story that has expired already skips the loop without waiting.
        for (double left; (left = (story.ExpirationDate - Clock.UtcNow).TotalSeconds) >= 0; await Wait.Seconds(1))
            _expireStatusBannerLabel.Text = i18n.Translate("EVENTSTORY_EXPIRE_DURATION")
                .Replace("{duration}", ReadableTime.SecondesToReadableTime(left, addSup: false));
        // A bought event story stays in the list after it has expired.
        if (!story.IsPurchased)
            UI_Chapters.Instance?.RemoveEventStory(this);
    }
}
