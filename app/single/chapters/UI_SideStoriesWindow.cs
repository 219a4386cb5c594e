/*
 * Fills a page with one button per side story and keeps the offer for the whole pack in step with
 * them. UpdateList adds the missing stories, and DeleteStory takes one out again. Shop events,
 * language changes and state changes of the stories all end in UpdateBannerStatus, which derives
 * the banners from IsEventStories, _packShopItem and _itemsDict. IsEventStories therefore has to
 * be set before the list is filled.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of the bonus stories, with an offer for all until one is bought, or of the event stories, which disappear when they expire.</summary>
internal sealed partial class UI_SideStoriesWindow : ItemsWindow<int, UI_ItemSideStoryButton>, IShopModelUpdateListener, IShopItemAvailabilityUpdateListener
{
    /// <summary>The minimal number of stories for which a pack is offered.</summary>
    private const int FewestInPack = 4;

    /// <summary>
    /// Key under which a story's handler is asked for its unlock notification. nameof keeps it
    /// constant: "sidestory_Unlocked".
    /// </summary>
    private const string Found = $"sidestory_{nameof(SideStory.NotificationType.Unlocked)}";

    /// <summary>
    /// Null until UpdateOffers gets a pack from the shop model. Buttons created before that receive
    /// it later through SetOffers.
    /// </summary>
    private ShopItem? _packShopItem;

    public bool IsEventStories { get; set; }

    /// <summary>The page doesn't scroll while there is an offer for all stories, so that the offer stays visible.</summary>
    protected override bool ScrollsToNews => !_banner.Active;

    /// <summary>
    /// Adds to the page without rebuilding it: a story whose Index is already in _itemsDict keeps
    /// its button, so repeated calls create no duplicates.
    /// </summary>
    public void UpdateList(IReadOnlyList<SideStory> stories)
    {
        // Comes first so that CreateItem can hand the current pack to the new buttons.
        UpdateOffers();
        foreach (var story in stories)
        {
            // An expired event story stays on the page if the reader has bought it.
            bool isOver = story is EventStory { IsExpired: true, IsPurchased: false };
            if (story.IsReleased && !isOver && !_itemsDict.ContainsKey(story.Index))
                CreateItem(story);
        }
        // The copy allows DeleteStory to take entries out of _itemsDict while the loop runs.
        foreach (var button in _itemsDict.Values.ToArray())      // removes stories that have expired
            button.StartEventStoryCountDown();
    }

    public UI_ItemSideStoryButton CreateItem(SideStory story)
    {
        var button = Add(story.Index, story.DisplayName);
        button.SetData(story, _packShopItem);
        _tabButton!.NotificationWidget!.AddWidgetToListen(button.NotificationWidget);
        // A purchase changes whether the pack may be offered. DeleteStory or the cleanup in
        // OnCreate removes this handler again.
        story.OnStateChange += UpdateBannerStatus;
        return button;
    }

    public void DeleteStory(UI_ItemSideStoryButton button)
    {
        // Remove returns false for a story that is already gone, so a second call for the same
        // button changes nothing.
        if (button.Data is not { } story || !_itemsDict.Remove(story.Index))
            return;
        story.OnStateChange -= UpdateBannerStatus;
        button.NotificationWidget.UI_ClearNotifications();       // otherwise the tab would still show a notification for the story
        button.Owner.Destroy();
        UpdateBannerStatus();
    }

    public void UpdateBannerStatus()
    {
        _eventStoryBanner.Active = IsEventStories;
        _eventStoryNoItem.Active = IsEventStories && _itemsDict.Count == 0;
        // The pack is offered only while nothing on the page is bought: four unbought stories show
        // the banner, three don't, and neither do five of which one is purchased.
        _banner.Active = !IsEventStories && _packShopItem is { IsAvailable: true }
            && _itemsDict.Count >= FewestInPack && !_itemsDict.Values.Any(static button => button.Data!.IsPurchased);
        if (IsEventStories)
            Load("banners_std_extraevent", _eventStoryBannerImage);
        else if (_banner.Active)
        {
            _bannerPriceLabel.Text = _packShopItem!.Cost.GetPriceText();
            _bannerLabel.Text = i18n.Translate("SIDESTORY_BANNER").ReplaceAll("$price", _bannerPriceLabel.Text);
            Load("banners_std_velamy", _bannerImage);
        }
    }

    public void UI_ClickOnBanner()
    {
        if (_packShopItem is { } pack && Progression.Instance.CurrentBook is { } book)
            SideStory.ConfirmPaymentPack(pack, book.HostBook);
    }

    public void UI_ClickOnMoreInfos() => UI_Alert.StaticDisplay(null, i18n.Translate(IsEventStories ? "EVENTSTORY_MORE_INFOS" : "SIDESTORY_MORE_INFOS"));

    public override void Show()
    {
        base.Show();
        TrackNavigationEvent("Library", "Side Stories Window", "");
    }

    public void OnShopModelUpdate() => UpdateOffers();

    public void OnShopItemAvailabilityUpdate() => UpdateOffers();

    protected override void OnCreate()
    {
        base.OnCreate();
        Bank.RegisterToShopUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopUpdateEvent(this));
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this));
        // Stories that are still listed hold a handler of this page, which would otherwise be
        // called after the page is destroyed.
        WhenDestroyed(() =>
        {
            foreach (var button in _itemsDict.Values)
                button.Data!.OnStateChange -= UpdateBannerStatus;
        });
    }

    protected override void OnLocalizeEventHandler() => UpdateBannerStatus();

    protected override Coroutine ShowItemsRoutine()
    {
        // ScrollsToNews reads _banner.Active, so the banner is brought up to date before the base
        // routine starts.
        UpdateBannerStatus();
        return base.ShowItemsRoutine();
    }

    /// <summary>
    /// Takes the last button with an unlock notification, or null if there is none.
    /// </summary>
    protected override void UpdateNotificationStatus() =>
        SetNews(_itemsDict.Values.LastOrDefault(static button => button.Data!.NotificationsHandler.GetNotification(Found) != null));

    private static void Load(string key, Picture picture)
    {
        // UpdateBannerStatus runs often, so a picture that already has its sprite isn't loaded
        // again.
        if (picture.Sprite == null)
            Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat(key), sprite => picture.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime));
    }

    /// <summary>Updates the offers. The catalogue may be loaded after the stories, and its prices even later.</summary>
    private void UpdateOffers()
    {
        // In this case only an error is logged; the pack stays as it was, and the buttons and
        // banners are still refreshed.
        if (Progression.Instance.CurrentBook is { IsAIOBook: true })
        {
            Log.Error(nameof(UpdateList), $"Inconsistency: {nameof(UI_SideStoriesWindow)} is supposed to be used on standalone only.");
        }
        else
            _packShopItem = ShopModel.Instance.SideStoriesPackDefaultShopItem;
        foreach (var button in _itemsDict.Values)
            button.SetOffers(_packShopItem);
        UpdateBannerStatus();
    }
}
