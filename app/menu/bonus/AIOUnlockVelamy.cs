/*
 * Leads the reader from a found bonus story to opening or buying it, alone or in a pack.
 * ShowVelamy stores the story and shows the introduction; the buttons then move on to the main
 * page, the offers and the pack details. ShowPage fills a page and hides the others, and
 * OnLocalizeEventHandler uses _currentPage to decide which texts to set. The purchase methods only
 * start a purchase; the result comes back through the story's OnStateChange, which leads to the
 * main page again.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Announces that the reader has found a bonus story. If it is paid for, she can open it at once, otherwise she can buy it.</summary>
internal sealed class AIOUnlockVelamy : AIOAbstractPage, ISingleton<AIOUnlockVelamy>
{
    private const string Frame = nameof(AIOUnlockVelamy);

    internal required VantorUI _introPage;
    internal required VantorUI _mainPage;
    internal required VantorUI _packPresentationPage;
    internal required VantorUI _packDetailsPage;
    internal Picture? _introThumbnail;
    internal Label? _introSideStoryTitle;
    internal Label? _introNotes;

    /// <summary>All texts of the first page.</summary>
    internal CanvasGroup? _introWords;
    internal Picture? _mainThumbnail;
    internal SceneObject? _mainThumbnailLoader;
    internal Label? _mainSideStoryTitle;
    internal Label? _mainSideStoryDesc;
    internal SceneObject? _playButton;
    internal SceneObject? _payButton;
    internal Label? _packPresentationSideStoryTitle;
    internal Label? _packPresentationSideStoryDesc;
    internal Picture? _packPresentationThumbnail;
    internal Label? _packPresentationPayUnitLabel;
    internal Label? _packPresentationPayPackLabel;
    internal Label? _packPresentationRewardsLabel;
    internal Label? _inStockLabel;

    /// <summary>The parts of the page about the pack; hidden if it isn't offered.</summary>
    internal SceneObject? _packOffer;
    internal SceneObject? _packInfos;

    /// <summary>The pictures of some stories in the pack.</summary>
    internal Picture[] _packThumbnails = [];
    internal Template? _packDetailsSideStoryItemTemplate;
    internal SceneObject? _packDetailsContentTransform;

    private readonly List<AIOUnlockVelamyVLYPackItem> _listVLYItem = [];
    private SideStory? _sideStoryUnlocked;
    /// <summary>
    /// Set by ShowPage and by the OnShowEvent of each page, so it also holds after going back. Hide
    /// leaves it set.
    /// </summary>
    private VantorUI? _currentPage;

    public static AIOUnlockVelamy? Instance => Services.Find<AIOUnlockVelamy>();

    private Season? Season => _sideStoryUnlocked?.Chapter?.Season;

    /// <summary>
    /// Looked up again at each use, so it follows _sideStoryUnlocked. It is null without a story,
    /// and callers must also expect that the shop has no item for it.
    /// </summary>
    private ShopItem? StoryItem => _sideStoryUnlocked == null ? null : ShopModel.Instance.GetSideStoryShopItemForId(_sideStoryUnlocked.ID);

    public void ShowVelamy(SideStory sideStory)
    {
        if (sideStory.IsEventStory)
            return;
        // Must come before the field is replaced, because StopWatching detaches from the story
        // held there. Otherwise the former story would keep its handler and could still switch the
        // page.
        StopWatching();
        _sideStoryUnlocked = sideStory;
        // Only an unpaid story is watched; the main page offers a paid one for playing right away.
        if (!sideStory.IsPurchased)
            sideStory.OnStateChange += OnVelamyStatusChanged;
        Show();
    }

    public override void Show()
    {
        NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
        Track("Show");
        base.Show();
        ShowPage(_introPage);
    }

    /// <summary>
    /// Detaches from the story as well, so that a state change arriving after the page was closed
    /// does not open the main page again.
    /// </summary>
    public override void Hide()
    {
        NavigationService.Instance.LeaveFrame(Frame);
        StopWatching();
        base.Hide();
        _currentPage?.Hide();                    // otherwise it would still be visible when the next story is announced
    }

    public void ShowPage(VantorUI page)
    {
        // Set before anything is filled, because OnLocalizeEventHandler chooses the texts by this
        // field.
        _currentPage = page;
        if (page == _introPage)
        {
            // OnFrame may have faded the words out during an earlier announcement.
            _introWords?.Alpha = 1;
            _introThumbnail?.Expect(GetThumbnail);
        }
        else if (page == _mainPage)
            UpdateMainPage();
        else if (page == _packPresentationPage)
            UpdateOffers();
        OnLocalizeEventHandler();
        // The introduction has no name here because Show has already tracked its opening.
        var pages = new[]
        {
            (_introPage, null),
            (_mainPage, "Main Page"),
            (_packPresentationPage, "Pack Presentation"),
            (_packDetailsPage, "Pack Details"),
        };
        foreach (var (other, name) in pages)
        {
            if (other != page)
            {
                other.Hide();
                continue;
            }
            page.Show();
            if (name != null)
                Track(name);
        }
    }

    public void UIClick_GoToMainPage() => StartRoutine(nameof(UIClick_GoToMainPageRoutine), UIClick_GoToMainPageRoutine());

    public void UIClick_MainPagePlayVLY()
    {
        // Without a season there is no pack to look up, and ConfirmPlay gets null for it.
        var pack = Season == null ? null : ShopModel.Instance.GetSideStoriesPackShopItem(Season.ListVelamyStories);
        _sideStoryUnlocked?.ConfirmPlay(pack, StoryItem);
    }

    public void UIClick_MainPagePayVLY() => ShowPage(_packPresentationPage);

    public void UIClick_PackPresentationMoreInfos() => ShowPage(_packDetailsPage);

    /// <summary>
    /// Starts the purchase of the single story. If the reader can't afford it, CanPay has already
    /// opened the mini shop, so nothing more is done here.
    /// </summary>
    public void UIClick_PackPresentationPayVLY()
    {
        if (_sideStoryUnlocked is not { } story || StoryItem is not { } item)
            Log.Error("UIClick_PackPresentationPayVLY: ", $"shopItem is null for side story {_sideStoryUnlocked?.ID}");
        else if (CanPay(item))
            Bank.Instance.StartPurchase(story.HostBook.IsAIOBook, item, story.Index, story.HostBook.BookGame.ID, story.ID);
    }

    /// <summary>
    /// The pack belongs to the season, so the purchase carries the season's ID and the index 0,
    /// where a single story passes its own ID and index.
    /// </summary>
    public void UIClick_PackPresentationPayPack()
    {
        if (_sideStoryUnlocked == null)
            Log.Error("UIClick_PackPresentationPayPack: ", "_sideStoryUnlocked is null.");
        else if (Season is not { } season || ShopModel.Instance.GetSideStoriesPackShopItem(season) is not { } item)
            Log.Error("UIClick_PackPresentationPayPack: ", "shopItem is null.");
        else if (CanPay(item))
            Bank.Instance.StartPurchase(season.IsAIOBook, item, 0, season.BookGame.ID, season.ID);
    }

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();

    public void UIClick_SkipVLY() => Hide();

    /// <summary>When the story was bought, returns to the page with the button that opens it.</summary>
    public void OnVelamyStatusChanged()
    {
        // Cleared before the main page is shown, so that the offers visited earlier are not left
        // in the history behind it.
        NavigationService.Instance.CurrentFrame?.ClearAllHistory(keepfirst: true);
        ShowPage(_mainPage);
        // The handler runs at each state change, not just at the purchase. It stays attached until
        // the story is paid for, so a change before that shows the main page and keeps watching.
        if (_sideStoryUnlocked is { IsPurchased: true })
            StopWatching();
    }

    /// <summary>
    /// Prefers a story that is locked or unpaid and makes it available but unpaid, so that the
    /// offers can be seen. Without one it takes the first story as it is; without any story nothing
    /// opens.
    /// </summary>
    public void DebugShow()
    {
        var stories = Progression.Instance.CurrentBook?.BookGame.VelamyStories ?? [];
        var unpaid = stories.FirstOrDefault(static story =>
            story.ProgressionStatus is SideStory.ProgressionType.Locked or SideStory.ProgressionType.Available_not_paid);
        if (unpaid != null)
            unpaid.ProgressionStatus = SideStory.ProgressionType.Available_not_paid;
        else
            Log.Error("No VLY found with progress type 'not paid'. Taking first VLY instead");
        if ((unpaid ?? stories.FirstOrDefault()) is { } story)
            ShowVelamy(story);
    }

    public void DebugOpenMiniShop()
    {
        if (StoryItem is { } item)
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, _packPresentationPage);
        else
            Log.Error("UIClick_PackPresentationPayVLY: ", $"shopItem is null for side story {_sideStoryUnlocked?.ID}");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The back key shows these pages directly, without calling ShowPage.
        foreach (var page in new[] { _introPage, _mainPage, _packPresentationPage, _packDetailsPage })
            page.OnShowEvent += shown => _currentPage = shown;
        // Paired with the removal below, because the currency manager would otherwise go on
        // calling a destroyed page.
        CurrencyManager.Instance.OnCurrencyUpdate += OnCurrencyUpdate;
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopWatching();
    }

    /// <summary>Sets the texts of the open page.</summary>
    protected override void OnLocalizeEventHandler()
    {
        if (_sideStoryUnlocked is not { } story)
            return;
        if (_currentPage == _introPage)
        {
            _introSideStoryTitle?.Text = story.DisplayName;
            _introNotes?.Text = story.FoundNotes;
        }
        else if (_currentPage == _packPresentationPage)
            UpdatePrices(story);
        else if (_currentPage == _packDetailsPage)
            UpdatePackDetails(story);
        else
        {
            // Reached for the main page, but also while _currentPage is still null.
            _mainSideStoryTitle?.Text = story.DisplayName;
            _mainSideStoryDesc?.Text = story.DisplayDescription;
        }
    }

    /// <summary>Fades out the texts while a tutorial is open, because it would cover them partly.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        // The full fade takes ArriveTime. The step is limited to what is left: at an alpha of 0.05
        // and a step of 0.1, only 0.05 is taken off, so the value ends at 0 and not below.
        if (_currentPage == _introPage && UI_AdvancedTutorials.Instance is { IsShown: true })
            _introWords?.Alpha -= Math.Min(_introWords.Alpha, Host.FrameLength / Theme.ArriveTime);
    }

    private async Coroutine UIClick_GoToMainPageRoutine()
    {
        // The introduction stays open until the tutorial call has finished; OnFrame fades its
        // words meanwhile.
        if (UI_AdvancedTutorials.Instance is { } tutorials)
            await tutorials.DisplayTutorialINotAlreadySeen("VLY", 0);
        ShowPage(_mainPage);
    }

    private void Track(string page) => TrackingSpooler.Instance.TrackNavigationEvent(
        "InGame", $"Velamy Unlock:{page}", Progression.Instance.CurrentBook?.BookGame.DisplayName, _sideStoryUnlocked);

    /// <summary>
    /// The arguments are ignored, since the stock text is read afresh from the cost of the current
    /// story.
    /// </summary>
    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum currency, int amount) => UpdateStock();

    private void UpdateStock() => _inStockLabel?.Text = StoryItem?.Cost.GetStockText() ?? "";

    /// <summary>
    /// Removing a handler that isn't attached does nothing, so this may be called repeatedly or
    /// without a story.
    /// </summary>
    private void StopWatching() => _sideStoryUnlocked?.OnStateChange -= OnVelamyStatusChanged;

    /// <summary>Returns whether the reader has enough to pay, and opens the shop if not.</summary>
    private bool CanPay(ShopItem item)
    {
        bool canPay = CurrencyManager.Instance.HasCost(item.Cost);
        // The check has a side effect: a failed one opens the mini shop for the currency that this
        // item costs, so call it only when the reader has chosen to pay.
        if (!canPay)
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, _packPresentationPage);
        return canPay;
    }

    private void UpdateMainPage()
    {
        if (_sideStoryUnlocked is not { } story)
            return;
        // Exactly one of the two buttons is active, depending on whether the story is paid for.
        _payButton?.Active = !story.IsPurchased;
        _playButton?.Active = story.IsPurchased;
        // Switched on before the picture is requested, so that the callback, however early it
        // comes, has the last word and switches it off.
        _mainThumbnailLoader?.Active = true;
        _mainThumbnail?.Expect(GetThumbnail, sprite =>
        {
            _mainThumbnail.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            _mainThumbnailLoader?.Active = false;
        });
    }

    /// <summary>
    /// Without a story the callback is never called.
    /// </summary>
    private void GetThumbnail(Action<Sprite?> show) => _sideStoryUnlocked?.GetAsyncThumbnail(show);

    private void UpdateOffers()
    {
        _packPresentationThumbnail?.Expect(GetThumbnail);
        var stories = Season?.ListVelamyStories ?? [];
        for (int i = 0; i < _packThumbnails.Length; i++)
        {
            var place = _packThumbnails[i].Owner.Parent!.Parent!;
            // Places without a story are hidden: with three pictures and two stories, the third
            // place is inactive and loads nothing. Stories beyond the number of pictures are left
            // out.
            place.Active = i < stories.Count;
            if (place.Active)
                _packThumbnails[i].Expect(stories[i].GetAsyncThumbnail);
        }
    }

    private void UpdatePrices(SideStory story)
    {
        _packPresentationSideStoryTitle?.Text = story.DisplayName;
        _packPresentationSideStoryDesc?.Text = story.DisplayDescription;
        // The pack is only offered if it has several stories, none of which was bought.
        bool canBePack = Season is { ListVelamyStories: { Count: > 1 } stories } && SideStory.IsPackAvailable(stories);
        // Looked up only if a pack may be offered. A null pack is therefore logged below as an
        // error only when canBePack is true.
        var pack = canBePack ? ShopModel.Instance.GetSideStoriesPackShopItem(Season!) : null;
        _packOffer?.Active = pack != null;
        _packInfos?.Active = pack != null;
        if (pack != null)
        {
            // ContentsOf needs a season, which canBePack has already ensured.
            _packPresentationRewardsLabel?.Text = ContentsOf(pack).FormatIconsMarkup();
            _packPresentationPayPackLabel?.Text = pack.Cost.GetPriceText();
        }
        else if (canBePack)
            Log.Error($"Pack VLY ShopItem has not been found for : {story.MachineName}");
        if (StoryItem is { } item)
            _packPresentationPayUnitLabel?.Text = item.Cost.GetPriceText().TintIcons(Theme.Palette.OnAccent);
        else
            Log.Error($"ShopItem VLY has not been found for : {story.MachineName}");
        UpdateStock();
    }

    /// <summary>Describes the contents of a pack: the number of stories, then the currencies that come with them.</summary>
    private string ContentsOf(ShopItem pack)
    {
        // Counts the stories of the whole game that the pack brings, the same test by which
        // UpdatePackDetails chooses its items.
        string stories = i18n.Translate("VELAMYSTORIES_COUNT_PLURAL").ReplaceAll("{X}", $"{Season!.Game.VelamyStories.Count(pack.Brings)}");
        // Each currency reward gets its own line. An amount of 5 with a type named Coins puts "5
        // [ICON_COINS]" into the translated text; the caller then passes the result through
        // FormatIconsMarkup.
        var others = pack.Rewards.Where(static reward => reward.RewardType == RewardTypeEnum.CURRENCY)
            .Select(static reward =>
                i18n.Translate("VELAMY_PACK_AND").ReplaceAll("{X}", $"{reward.Amount} [ICON_{$"{reward.CurrencyType}".ToUpperInvariant()}]"));
        return $"{stories}\n<font=\"ROBOTO-REGULAR SDF\"><size=32><color={Theme.SecondaryTextColor.ToHex(true)}>{string.Join('\n', others)}";
    }

    private void UpdatePackDetails(SideStory story)
    {
        // This runs at each opening and each localization, so the former items go first; otherwise
        // the stories would be listed twice. They also go if the checks below end the method.
        _listVLYItem.DestroyAll();
        if (_packDetailsSideStoryItemTemplate is not { } template || _packDetailsContentTransform is not { } place
            || Season is not { } season || ShopModel.Instance.GetSideStoriesPackShopItem(season) is not { } pack)
        {
            return;
        }
        foreach (var other in story.BookGame.VelamyStories.Where(pack.Brings))
        {
            // The item gets its story before it is shown, and is kept in the list so that the next
            // update can destroy it.
            var item = template.MakeIn<AIOUnlockVelamyVLYPackItem>(place);
            item.SetVelamy(other);
            item.Show();
            _listVLYItem.Add(item);
        }
    }
}
