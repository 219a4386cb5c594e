/*
 * Builds and updates the energy card of the menu over a story. Template makes the slide show and
 * its section, and Build fills it with one EnergyBar per pool. A new spending type runs
 * UpdateEnergySpendingType, which selects the slides, and then UpdateUI, which fills them in; a
 * change of amounts runs UpdateUI alone. UpdateUI calls Follow first when the book has changed,
 * because IsOwned reads _book, and ends by scrolling to the slide in use. Without a current book
 * or an Energie instance these updates do nothing.
 */
using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>Shows which energy pays for the next line. Each pool except for the shared one has a slide, and the one in use is visible first.</summary>
internal sealed class AIOMenuEnergyCounterSection : AIOAbstractSection
{
    /// <summary>
    /// Width is also the first 480 in AIOMenuOverviewPage.UpperRow, so the two have to change
    /// together.
    /// </summary>
    private const float Width = 480, PictureHeight = 484, Foot = 144, StorySide = 0.43f;

    internal readonly EnergyBar _freeReading = new("PAUSE_FREE", IconName.FreeReading, StorySide, "AIO_ENERGY_FREE_PARTIAL_DESC");
    internal readonly EnergyBar _premiumReading = new("PAUSE_PREMIUM", IconName.Premium, StorySide, "AIO_ENERGY_FREE_FULL_DESC");
    internal readonly EnergyBar _dailyEnergy = new("PAUSE_TODAY", IconName.DailyEnergy, 0.5f);
    internal readonly EnergyBar _storyEnergy = new("PAUSE_STORY", IconName.Story, StorySide);
    internal required AIOSlideShow _slideShow;

    private readonly ProgressBar _left = new();
    private AbstractBook? _book;
    private Season? _iconSeason;
    private Energie? _energyScript;

    private static AbstractBook? CurrentBook => Progression.Instance.CurrentBook;

    /// <summary>The book was bought, or is a bonus story: reading it costs no energy.</summary>
    private bool IsOwned => _book is { IsPurchased: true } or SideStory;

    public static SceneObject Template()
    {
        var slides = AIOSlideShow.Template("Pools", hasArrows: false);
        return new AIOMenuEnergyCounterSection { _slideShow = slides.Get<AIOSlideShow>()! }.Build(slides.Filling());
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        // The methods called below read _energyScript without a check, so this test has to come
        // first.
        if (CurrentBook is not { } book || _energyScript is not { } energy)
            return;
        // UpdateUI runs at each change of amounts; the comparison keeps it from requesting the
        // pictures and subscribing to the season again each time.
        if (book != _book)
            Follow(book);
        UpdateUIDailyEnergyBar();
        UpdateUIStoryEnergyBar();
        if (energy.GameBonusEnergy > 0)
            UpdateStoryEnergyIcon();
        UpdateUIFreeReading();
        UpdateUIPremiumReading();
        SlideShowGoToCurrentSpendingTypeSlide();
    }

    /// <summary>Selects which slides are shown.</summary>
    public void UpdateEnergySpendingType()
    {
        if (CurrentBook is not { } book || _energyScript is not { } energy)
            return;
        bool isFreeForGood = book is SideStory || Progression.GetCurrentStory() > 0 || book.IsPurchased;
        List<EnergyBar> bars = energy.SpendingType switch
        {
            EnergySpendingType.Premium => [_premiumReading],
            EnergySpendingType.Free => [isFreeForGood ? _premiumReading : _freeReading],
            // The shared energy has no slide of its own, as it is used only when these pools are empty.
            EnergySpendingType.Daily or EnergySpendingType.GameBonus or EnergySpendingType.AiOBonus =>
                energy.GameBonusEnergy >= 1 ? [_dailyEnergy, _storyEnergy] : [_dailyEnergy],
            _ => [],
        };
        // A bought book gets the premium slide whatever the spending type. With Daily and 2 bonus
        // energy the list becomes daily, story, premium; with Premium the slide is there already,
        // and the test prevents a second entry.
        if (book.IsPurchased && !bars.Contains(_premiumReading))
            bars.Add(_premiumReading);
        foreach (var bar in new[] { _freeReading, _dailyEnergy, _storyEnergy, _premiumReading })
        {
            if (!bars.Contains(bar))
                bar.ui.Hide();
        }
        _slideShow.SetItems([.. bars.Select(static bar => bar.ui)]);
        _slideShow._scrollRect!.Enabled = bars.Count > 1;        // with a single slide, a drag has to move the strip that contains this card
    }

    public void UpdateUIDailyEnergyBar()
    {
        var energy = _energyScript!;
        _dailyEnergy.container.Active = !IsOwned;
        _dailyEnergy.label.Text = $"{energy.GameEnergy}<size=56><color={Theme.SecondaryTextColor.ToHex(true)}> / {energy.MaxEnergy}";
        _dailyEnergy.SetOn(energy.GameEnergy >= 1);
        // The cast comes before the division: 2 of 4 gives 0.5, where whole numbers would give 0.
        // A maximum of 0 is caught, as dividing by it gives no usable part.
        _left.Value = energy.MaxEnergy == 0 ? 0 : (float)energy.GameEnergy / energy.MaxEnergy;
    }

    public void UpdateUIStoryEnergyBar()
    {
        int amount = _energyScript!.GameBonusEnergy;
        _storyEnergy.container.Active = amount >= 1 && !IsOwned;
        if (amount >= 1)
            _storyEnergy.label.Text = $"{amount}";
    }

    /// <summary>Shows the season's own icon as soon as it is loaded.</summary>
    public void UpdateStoryEnergyIcon()
    {
        if (Progression.Instance.GetCurrentSeason() is not { } season || season == _iconSeason)
            return;
        // Stored before the request, so that further calls don't ask for the same logo while it
        // loads.
        _iconSeason = season;
        season.GetAsyncCollectionLogoSprite(sprite =>
        {
            // The callback can arrive late. If another season has been stored meanwhile, this
            // sprite is dropped, or the old logo would replace the new one. Without a sprite the
            // icon stays as it is.
            if (sprite == null || season != _iconSeason)
                return;
            _storyEnergy.icon.Color = Color.White.WithAlpha(0);
            _storyEnergy.icon.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            TriggerProcessScripts();
        });
    }

    public void UpdateUIFreeReading() => _freeReading.container.Active = !IsOwned && _energyScript!.SpendingType == EnergySpendingType.Free;

    public void UpdateUIPremiumReading() =>
        _premiumReading.container.Active = _book is { IsPurchased: true } || _energyScript!.SpendingType == EnergySpendingType.Premium;

    /// <summary>
    /// The first arm covers bought books, so with Daily as the type such a book still goes to the
    /// premium slide. Daily and AiOBonus reach the last arm and share the daily slide. An unknown
    /// type names no pool, so a book that isn't bought gets the first slide.
    /// </summary>
    public void SlideShowGoToCurrentSpendingTypeSlide()
    {
        var type = _energyScript!.SpendingType;
        if (type == EnergySpendingType.Unknown && CurrentBook is not { IsPurchased: true })
            _slideShow.GoToIndex(0);
        else
            _slideShow.GoToIndex((type switch
            {
                _ when type == EnergySpendingType.Premium || CurrentBook is { IsPurchased: true } => _premiumReading,
                EnergySpendingType.GameBonus => _storyEnergy,
                EnergySpendingType.Free => _freeReading,
                _ => _dailyEnergy,
            }).ui);
    }

    public void UI_ClickOnGoToShopButton() => UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);

    public void OnEnergySpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to)
    {
        if (from != to && CurrentBook != null)
            OnSeasonStateChange();
    }

    /// <summary>
    /// The slides are selected before they are filled in, because UpdateUI ends by scrolling to one
    /// of them. Follow also subscribes this method to the season's state.
    /// </summary>
    public void OnSeasonStateChange()
    {
        UpdateEnergySpendingType();
        UpdateUI();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _energyScript = GetInstance();
        _energyScript?.OnEnergyValuesChangedEvent += UpdateUI;
        _energyScript?.OnEnergySpendingTypeChangedEvent += OnEnergySpendingTypeChangedEventHandler;
        // Without this, the events would still call the section after its destruction. _book is
        // read at that moment, so the season released is the one followed last.
        WhenDestroyed(() =>
        {
            _energyScript?.OnEnergyValuesChangedEvent -= UpdateUI;
            _energyScript?.OnEnergySpendingTypeChangedEvent -= OnEnergySpendingTypeChangedEventHandler;
            (_book as Season)?.OnStateChange -= OnSeasonStateChange;
        });
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (_energyScript is not { } energy)
            return;
        // Unknown as the old type makes each known type count as a change, so the first slides are
        // selected here without waiting for an event.
        OnEnergySpendingTypeChangedEventHandler(EnergySpendingType.Unknown, energy.SpendingType);
        // The slide itself is kept, because UpdateEnergySpendingType may list it again once there
        // is bonus energy.
        if (energy.GameBonusEnergy == 0)
            _slideShow.RemoveItem(_storyEnergy.ui, destroyItem: false);
    }

    private void Follow(AbstractBook book)
    {
        (_book as Season)?.OnStateChange -= OnSeasonStateChange;
        // The handler leaves the old season before the field changes and joins the new one after
        // it; otherwise the old season would stay subscribed. For a book that is no Season the
        // cast gives null, and nothing is subscribed.
        _book = book;
        (_book as Season)?.OnStateChange += OnSeasonStateChange;
        _dailyEnergy.picture.Expect(static show => Artwork.LoadFromShop("pack_e3", show));
        foreach (var bar in new[] { _storyEnergy, _freeReading, _premiumReading })
            bar.picture.Expect(book.BookGame.GetAsyncBackgroundHeaderSprite);
    }

    private SceneObject Build(SceneObject slides)
    {
        var line = new SceneObject("Left") { Components = { _left } }.Sized(height: 6);
        _slideShow.Content.Children.AddRange([_freeReading.Build(), _dailyEnergy.Build(line), _storyEnergy.Build(), _premiumReading.Build()]);
        // The page points are placed in the same line as the button.
        var points = slides.Find("Below")!;
        // Both anchors at 0 tie the points to the lower left corner. With the pivot at half their
        // height and a position of Foot / 2, which is 72, they are centred on the button's line.
        points.Rect.AnchorMin = default;
        points.Rect.AnchorMax = default;
        points.Rect.Pivot = new(0, 0.5f);
        (points.Rect.SizeDelta, points.Rect.AnchoredPosition) = (new(120, 6), new(Theme.GroupGap, Foot / 2));
        points.Find("Points")!.Arranged(alignment: new(0, 0.5f));
        var more = PauseHead.Small("MoreEnergy", null, UI_ClickOnGoToShopButton, "PAUSE_MORE_ENERGY");
        var foot = Theme.Row("Foot", 0, more)
            .With(new OrientationLayout(isTall => more.Active = !isTall))
            .Arranged(alignment: new(1, 0.5f))
            .AtEdge(Edge.Bottom, new(-2 * Theme.GroupGap, Foot), new(0));
        return PauseCards.Section(this, Width, new SceneObject("Card")
        {
            Components = { Theme.Background(Theme.CardCorner, Theme.Palette.Paper) },
            Children = { slides, foot },
        }.Filling());
    }

    /// <summary>The slide of one pool of energy.</summary>
    /// <param name="side">The part of the picture that is kept when it is cropped: 0 is the left.</param>
    internal sealed class EnergyBar(string titleKey, IconName sign, float side, string? textKey = null)
    {
        internal readonly VantorUI ui = new();

        /// <summary>The amount or explanation; hidden while the pool doesn't apply to the book.</summary>
        internal readonly SceneObject container = Theme.Column("Amount", Theme.GroupGap);
        internal readonly Label label = new() { Style = Theme.StoryName with { MaxLines = 1, Wrap = false } };
        internal readonly Picture icon = new() { CatchesPointer = false };
        internal readonly Picture picture = new();
        internal readonly Sprite spriteOn = Icon.Sprite(sign, Theme.Palette.Accent), spriteOff = Icon.Sprite(sign, Theme.HintColor);

        /// <summary>Shows the pool in colour, or in grey if it is empty.</summary>
        public void SetOn(bool isOn)
        {
            // Replaces the icon's sprite, so calling this for the story pool would overwrite the
            // season's logo.
            icon.Sprite = isOn ? spriteOn : spriteOff;
            PauseCards.SetEmpty(picture, !isOn);
        }

        /// <summary>
        /// To be called once per bar, as each call adds children to the same container.
        /// </summary>
        public SceneObject Build(params SceneObject[] more)
        {
            icon.Sprite = spriteOn;
            // Without a textKey the slide shows the label's number beside the energy sign; with
            // one it shows that sentence, and the label isn't placed in the slide.
            container.Children.Add(textKey == null
                ? Theme.Row("Number", Theme.CardGap, Theme.Text(label), Theme.Image(IconName.Energy, 56, Color.White))
                : Theme.Text("", Theme.Body).Localized(textKey));
            container.Children.AddRange(more);
            var frame = new SceneObject("Icon")
            {
                Components = { new Mask { Corner = Theme.TinyGap } },
                Children = { new SceneObject("Picture") { Components = { icon, new CropToFit(icon) } }.Filling() },
            };
            var title = Theme.Row("Title", Theme.SmallGap, frame.Sized(36, 36),
                Theme.Text("", Theme.Note with { Color = Theme.Palette.Accent }).Localized(titleKey));
            var words = Theme.Column("Words", Theme.TinyGap, title, container).Filling(Theme.GroupGap, Theme.GroupGap, PictureHeight + Theme.GroupGap);
            var slide = PauseCards.Card(picture, PictureHeight, side, words);
            slide.Name = titleKey;
            slide.Active = false;
            return slide.With(ui);
        }
    }
}
