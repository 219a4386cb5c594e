using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOGameHeader
{
    private const float FoldedHeight = 240, ArtBelow = 32, WordsWidth = 900, TextWidth = 800, TextWidthTall = 1040, LineWidth = 1130;

    /// <summary>The maximal size of the subtitle, and the width that is reserved for the season selector and the energy icon beside it.</summary>
    private const float SubtitleWidth = 740, SubtitleHeight = 80, BesideSubtitle = 390;

    /// <summary>The maximal width of the picture. In wider windows it stays at the right, so that it isn't cropped further.</summary>
    private const float PictureWidth = 2208;

    /// <summary>The top of the text in landscape, and in portrait, where it is at the lower edge of the picture.</summary>
    private const float WordsTop = 137, WordsTopTall = 560;

    // Positions relative to the top of the text
    private const float TitleAt = 42, SeasonAt = 163, TextAt = 240, ButtonAt = 355, TabsAt = 527;

    private SceneObject _art = null!, _picture = null!, _pictureEdge = null!, _words = null!,
        _side = null!, _about = null!, _band = null!, _play = null!, _counters = null!, _foot = null!;
    private (float Height, Vector2 Play, float Width, float Counts, float Tabs) _placed;

    /// <summary>The icon in the text of the play button, in the colour of that text. Icons in texts are white by default.</summary>
    private string _playSign = "";

    private static float Top => SafeArea.IsLandscape ? WordsTop : WordsTopTall;

    /// <param name="chapters">The list whose scrolling folds the header.</param>
    /// <param name="stories">Another list, which folds the header only when the reader scrolls it, not when it scrolls by itself.</param>
    public static SceneObject Template(AIOGameOverviewSubPage chapters, AIOGameOverviewSubPage stories)
    {
        var chaptersTab = Tab("chapters", chapters, "SEASON_CHAPTERS");
        var storiesTab = Tab("vly", stories, "SEASON_BONUS_STORIES");
        var tabs = TabLine.Build("SeasonTabs", new TabsWidget(), chaptersTab, storiesTab);
        var seasons = AIOBookSelectorInline.Template().Filling();
        var pin = NotificationWidget.Template(16, names: Enum.GetNames<SideStory.NotificationType>().Select(static name => $"sidestory_{name}"));
        (pin.Owner.Rect.Anchor, pin.Owner.Rect.AnchoredPosition) = (new(1), new(Theme.TinyGap, 0));
        storiesTab.GetBelow<Label>(inactive: true).First().Owner.Children.Add(pin.Owner);
        var logo = AIOUniverseLogo.Template(AIOUniverseLogo.LogoType.Colored, 0.32f);
        var selector = AIOBookSelector.Template();
        var energy = AIOEnergyPin.Template();
        var progress = AIOProgressBar.Template(6);
        var title = new Label { Style = Theme.StoryName with { MaxLines = 1 } };
        var small = new Label { Style = Theme.PageTitle with { MaxLines = 1, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) } };
        var header = new AIOGameHeader
        {
            _targetHeight = (FoldedHeight, WordsTop + TabsAt),
            _threshold = 350,                    // so a list with only a few rows doesn't fold the header
            _scrollRect = chapters._scrollRect,
            _backgroundImage = new Picture { CatchesPointer = false, Color = Color.White.WithAlpha(0) },
            _universeLogoImage = logo.Get<AIOUniverseLogo>()!,
            _gameTitle = [title, small],
            _subtitleLabel = new Label
            {
                Style = Theme.Subtitle with
                {
                    Wrap = true,
                    MaxLines = 2,
                    LineSpacing = 0,
                    AutoSize = true,
                    MinSize = 33,
                    Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left),
                },
            },
            _descriptionLabel = new Label { Style = Theme.Body.InLines(2) with { Color = Theme.SecondaryTextColor } },
            _storyCounterLabels = [new Label()],
            _secretScenesCounterLabels = [new Label()],
            _velamyCounterLabels = [new Label()],
            _playButtonLabel = new Label(),
            _progressBar = progress.Get<AIOProgressBar>()!,
            _energyPins = [energy.Get<AIOEnergyPin>()!],
            _bookSelectors = [selector.Get<AIOBookSelector>()!],
            _bookSelectorsInline = [seasons.Get<AIOBookSelectorInline>()!],
            _tabBar = new SceneObject("TabBar") { Children = { tabs } }.Sized(height: Theme.SmallHeight - Theme.SmallGap),
            _chaptersTabButton = chaptersTab.Get<TabButton>()!,
            _vlyTabButton = storiesTab.Get<TabButton>()!,
            _loader = Theme.Image(IconName.Lamp, 120, Theme.Saltlight.Key).Filling(),
            _notificationsVLY = pin,
        };
        stories._scrollRect._header = header;
        // This second season selector is visible while the header is folded, because that hides the first one.
        tabs.Children.Add(new SceneObject("Seasons")
        {
            Components = { new CanvasGroup { Alpha = 0 }, new AiOCanvasGroup { _inverseBehaviour = true, _header = header } },
            Children = { seasons },
        }.Filling());
        header._vlyTabButton._onSelectEvent = header.UIClick_TabVLY;
        header.Build(logo, selector, energy, progress, title, small);
        return new SceneObject("Header")
        {
            Components = { new HitArea(), new LayoutElement(), header },
            Children = { header._art, header._about, header._band, header._play },
        };
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Moves the play button while the header folds, and scales the counters down if the button leaves them too little room.
        var tabs = _tabBar.Children[0];
        var now = (Rect.Height, Size: _play.Active ? _play.Children[0].Rect.Size : default, Rect.Width,
            Counts: WidthOf(_counters), Tabs: WidthOf(tabs.Find("Tabs")!) + WidthOf(_bookSelectorsInline[0]._content));
        if (now == _placed)
            return;
        _placed = now;
        _picture.Filling(left: Math.Max(0, now.Width - PictureWidth));
        _pictureEdge.Active = now.Width > PictureWidth;
        var (folded, open) = _targetHeight;
        float part = Math.Clamp((now.Height - folded) / (open - folded), 0, 1);
        float side = PageMargins.Side, width = now.Size.X;
        float beside = width > 0 ? width + Theme.GroupGap : 0;
        var above = new Vector2(now.Width - side - width, -(AIONavBar.Height + Theme.TinyGap));
        var below = new Vector2(side, -(Top + ButtonAt));
        _play.Rect.AnchoredPosition = Vector2.Lerp(above, below, part);
        _counters.At(side + beside, Top + ButtonAt, WordsWidth, Theme.ButtonHeight);
        _counters.Rect.Scale = new(Math.Min(1, (now.Width - 2 * side - beside) / now.Counts));
        tabs.Find("Seasons")!.Active = now.Tabs + Theme.GroupGap < tabs.Rect.Width;
        _band.At(side, AIONavBar.Height + Theme.TinyGap, now.Width - 2 * side - beside, Theme.ButtonHeight);
    }

    /// <summary>Makes the subtitle as wide as its longest line, so that the objects beside it are close to the text.</summary>
    private void FitSubtitle()
    {
        float most = Math.Min(SubtitleWidth, Rect.Width - 2 * PageMargins.Side - BesideSubtitle);
        _subtitleLabel.Owner.Sized(MathF.Ceiling(_subtitleLabel.WidthIn(most, SubtitleHeight)), SubtitleHeight);
    }

    /// <summary>The width that a row needs to show everything in full size.</summary>
    private static float WidthOf(SceneObject row) => row.Get<LayoutGroup>()!.BlockSize.X;

    private static SceneObject Tab(string id, AIOGameOverviewSubPage page, string key)
    {
        var tab = TabLine.Tab(new AIOTabbarButton { _id = id, _windowToDisplay = page, _canSelectOnStart = false });
        page.SetTabButton(tab.Get<TabButton>()!);
        return tab.Localized(key);
    }

    private static SceneObject Counter(IconName icon, Label number, string key)
    {
        number.Style = Theme.ButtonWords with { Size = 28, AutoSize = false };
        return Theme.Column("Counter", 2,
            Theme.Row("Number", 12, Theme.Image(icon, 32, Theme.Saltlight.Accent), Theme.Text(number)),
            Theme.Text("", Theme.Small with { Wrap = false }).Localized(key));
    }

    private void Build(SceneObject logo, SceneObject selector, SceneObject energy, SceneObject progress, Label title, Label small)
    {
        _side = new SceneObject("Side") { Components = { new Shade { Deepest = 0.94f } } }.Filling();
        _side.Rect.AnchorMax = new(1.2f, 1);             // extends the shade, because the texts are long
        var bar = new SceneObject("Bar") { Components = { new Shade { From = FillSide.Top } } }.Filling();
        bar.Rect.AnchorMin = new(0, 0.55f);
        _foot = new SceneObject("Foot") { Components = { new Shade { From = FillSide.Bottom, Deepest = 1 } } };
        _foot.Rect.Fill(bottom: -Theme.TinyGap);
        _foot.Rect.AnchorMax = new(1, 0.5f);
        _pictureEdge = new SceneObject("Edge") { Components = { new Shade { Deepest = 1 } } }.AtEdge(Edge.Left, new(1000, 0));
        _picture = new SceneObject("Picture") { Components = { _backgroundImage, new CropToFit(_backgroundImage) { Side = 1 } }, Children = { _pictureEdge } };
        _art = new SceneObject("Art")
        {
            Children = { _loader, _picture, _side, bar, _foot },
        }.AtEdge(Edge.Top);
        _words = new SceneObject("Words")
        {
            Children =
            {
                logo.At(0, -2, 300, 36),
                Theme.Text(title, "Title").At(0, TitleAt, LineWidth, 112),
                Theme.Row("Season", Theme.CardGap, Theme.Text(_subtitleLabel, "Subtitle"), selector, energy).At(0, SeasonAt, LineWidth, Theme.SmallHeight),
                Theme.Text(_descriptionLabel, "Description"),
            },
        };
        var counts = Theme.Row("Counts", Theme.GroupGap,
            Counter(IconName.Story, _storyCounterLabels[0], "SEASON_CHAPTERS"), Counter(IconName.Key, _secretScenesCounterLabels[0], "SEASON_SECRET_SCENES"),
            Counter(IconName.Diamond, _velamyCounterLabels[0], "SEASON_BONUS_STORIES"));
        progress.Get<LayoutElement>()!.PreferredWidth = 320;         // keeps the bar long enough if some of the counters above it are hidden
        _counters = Theme.Row("Counters", 0, Theme.Column("Found", Theme.SmallGap, counts, progress));
        _about = new SceneObject("About") { Components = { new CanvasGroup(), new AiOCanvasGroup() }, Children = { _words, _counters } }.Filling();
        _band = new SceneObject("Band")
        {
            Components = { new CanvasGroup { Alpha = 0 }, new AiOCanvasGroup { _inverseBehaviour = true } },
            Children = { Theme.Text(small, "Name").Filling() },
        };
        _play = Theme.Row("Play", 0, Theme.Button("Continue", UIClick_StartChapter, ButtonKind.Primary, words: _playButtonLabel));
        _play.At(0, 0, 0, Theme.ButtonHeight);
    }

    /// <summary>Adapts the layout to the size and orientation of the window.</summary>
    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        _targetHeight = (FoldedHeight, Top + TabsAt);
        _art.Rect.SizeDelta = new(0, isWide ? _targetHeight.Unfolded + ArtBelow : 760);
        _side.Active = isWide;
        _words.At(PageMargins.Side, Top, 0, 0);
        float room = Rect.Width - 2 * PageMargins.Side;
        _gameTitle[0].Owner.At(0, TitleAt, Math.Min(LineWidth, room), 112);
        _descriptionLabel.Owner.At(0, TextAt, Math.Min(isWide ? TextWidth : TextWidthTall, room), 92);
        var tabs = _tabBar.Children[0];
        tabs.Rect.AnchorMin = default;
        tabs.Rect.AnchorMax = new(1, 0);
        tabs.Rect.Pivot = default;
        tabs.Rect.AnchoredPosition = new(PageMargins.Side, 0);
        tabs.Rect.SizeDelta = new(-2 * PageMargins.Side, Theme.SmallHeight);
        FitSubtitle();
        _placed = default;
        SetDragCurveValue(IsFold() ? 0 : 1);
    }

    private void SetColors(Palette colors)
    {
        Theme.Repaint(Owner, colors);
        Theme.Repaint(_tabBar, colors);
        foreach (var shade in _art.GetBelow<Shade>(inactive: true))
            shade.Color = colors.Background;
        _playSign = $"<sprite index=1 color={colors.OnAccent.ToHex(true)}>";
        foreach (var icon in _counters.GetBelow<Icon>(inactive: true))
            icon.Color = colors.Accent;
        _progressBar.Light = colors.Accent;
        foreach (var pin in _energyPins)
        {
            pin._dailyIconSprite = Icon.Sprite(IconName.DailyEnergy, colors.Accent);
            pin._premiumIconSprite = Icon.Sprite(IconName.Premium, colors.Accent);
        }
    }
}
