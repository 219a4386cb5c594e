/*
 * Builds the gift screen as a hidden tree of objects and wires it to the display and its two
 * pages, which run it later. Make creates a closed page and an open page, fills their fields with
 * the labels, buttons and pictures that they control, and passes the display with everything under
 * it to Cover.Build. Words and Counters complete the open page's fields as they build its content.
 * Table, Part, Beside and Page do the placing, mostly in callbacks that run again when the
 * orientation or width changes. The gift's pictures are requested only by the display's
 * OnShowEvent.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the screen of <see cref="AIORewardDisplay"/>: a gift on a table, in front of the story's current background.</summary>
internal static class RewardDisplayTemplate
{
    /// <summary>
    /// All reward labels are made in advance, so the open page has three lines to fill.
    /// </summary>
    private const int Slots = 3;

    /// <summary>
    /// Beside adds the second number to the first: the title starts at 376 in landscape, and the
    /// hint and the reward lines at 376 + 136 = 512. In portrait these are 240 and 376.
    /// </summary>
    private const float WordsTop = 376, WordsTopTall = 240, LinesTop = 136;

    /// <summary>The window size for which the pictures are drawn, and how far they are moved to the left in a portrait window.</summary>
    private const float TableWidth = 2208, TableHeight = 1242, TallShift = 836;

    public static SceneObject Make()
    {
        var hint = Theme.Text("", Theme.Question with { Color = Theme.SecondaryTextColor, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) })
            .Localized("GIFT_OPEN");
        // The page can be wired before the display exists, because Continue looks up
        // AIORewardDisplay.Instance only when it is called.
        var closed = new AIORewardOpenGiftPage { _tapToContinueObject = hint };
        var closedPage = Page("Gift", closed, Table(Part("shut")), hint).With(new HitArea(), new TapArea(closed.Continue));
        hint.Components.Add(Beside(hint, LinesTop, 60));

        var page = new AIORewardGiftPage
        {
            _globalRewardType = new Picture { CatchesPointer = false },
            _rewards = [.. Enumerable.Range(0, Slots)
                .Select(static _ => new Label { Style = Theme.Body with { Font = Theme.Medium, Size = 44, LineSpacing = 60 } })],
        };
        var prize = new SceneObject("Reward") { Components = { page._globalRewardType } };
        var light = new Picture { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Theme.Palette.Accent.WithAlpha(0), CatchesPointer = false };
        var stage = new MotionPlayer();
        var shine = new SceneObject("Light") { Components = { light, stage } }.At(936, 240, 1200, 1000);
        // The tap area covers x 900 to 1940 and y 356 to 1136. The prize, at x 1296 to 1776 and y
        // 356 to 904, lies inside it, so a tap on the prize counts too. The pictures don't catch
        // the pointer.
        var gift = new SceneObject("Open")
        {
            Components = { new HitArea(), new Tappable(page.TakeByTap), new AllowQuickTaps { After = 2 } },
        }.At(900, 356, 1040, 780);
        // The prize stands between "open" and "front" in the child order, so the front of the gift
        // can cover it. Keep that order.
        var openPage = Page("Content", page, Table(Part("open"), prize.At(1296, 356, 480, 548), Part("front"), gift), Words(page), Counters(page));

        var title = new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime };
        // Dawn ends at alpha 0.5, where glow both begins and ends, so neither the change of clip
        // nor the repeat makes the light jump. Change these values together. Leave brings the
        // light back to 0, its initial state.
        var display = new AIORewardDisplay
        {
            _giftToOpenPage = closed,
            _rewardDisplayPage = page,
            _place = new Picture { Color = Color.Clear, CatchesPointer = false },
            _titleTweenUI = title,
            _animationComp = stage,
            _openingGiftAnimationStart = new("dawn", 0.4f) { Alpha = { { 0.4f, 0.5f } } },
            _openingGiftAnimationLoop = new("glow", 0.8f) { Loops = true, Alpha = { { 0, 0.5f }, { 0.4f, 0.7f }, { 0.8f, 0.5f } } },
            _openingGiftAnimationEnd = new("open", 0.2f) { Alpha = { { 0.2f, 0.4f } } },
            _closeRewardAnimationStart = new("take", 0.3f) { Alpha = { { 0.3f, 0.6f } } },
            _closeRewardAnimationEnd = new("leave", 0.3f) { Alpha = { { 0.3f, 0 } } },
            _audioSource = new SoundSource(),
            _step0Clip = InterfaceSounds.Reveal,
            _step1Clip = InterfaceSounds.Gift,
            _step2Clip = InterfaceSounds.Success,
            _step3Clip = InterfaceSounds.Press,
        };
        var head = new SceneObject("Title") { Components = { new CanvasGroup { Alpha = 0 }, title } };
        head.Children.Add(Theme.Text("", Theme.StoryName with { MaxLines = 1 }).Localized("GIFT_TITLE").Filling());
        // The title gets its parent only in Cover.Build. The callback reads that parent's width,
        // so it must not run earlier.
        head.Components.Add(Beside(head, 0, 108));
        // The shade starts from the side where the texts are: the left in landscape, the top in
        // portrait.
        var shade = new Shade { Deepest = 0.96f };
        var ground = new SceneObject("Place")
        {
            Components = { new OrientationLayout(isTall => shade.From = isTall ? FillSide.Top : FillSide.Left) },
            Children =
            {
                // Larger than the window, so that the bright part of the picture is behind the gift.
                new SceneObject("Picture") { Components = { display._place, new CropToFit(display._place) } }.Filling(0, -552, -155, -155),
                new SceneObject("Shade") { Components = { shade } }.Filling(),
            },
        }.Filling();
        // The light has a table of its own, placed before both pages, so it stays behind the gift
        // and doesn't belong to either page. All tables scale alike, which keeps their coordinates
        // aligned.
        return Cover.Build(display, ZOrder.Gift, Theme.Palette.Background, isOpen: false, ground, Table(shine), closedPage, openPage, head)
            .With(display._audioSource);
    }

    /// <summary>One line for each reward, and the buttons.</summary>
    private static SceneObject Words(AIORewardGiftPage page)
    {
        page._listRewardsGroup = Theme.Column("Rewards", Theme.SmallGap, [.. page._rewards.Select(static label => Theme.Text(label, "Reward"))]);
        var take = Theme.Button("Take", page.Continue, ButtonKind.Primary).Localized("REWARD_TAKE").With(new ContinueKeys());
        page._watchAdButton = Theme.Button("Double", page.WatchAd, ButtonKind.Plain, IconName.Ad).Localized("REWARD_DOUBLE");
        page._doubleFeedbackObject = Theme.Text("", Theme.ButtonWords with { Font = Theme.Bold, Color = Theme.Palette.Accent, MaxSize = 44 })
            .Localized("REWARD_DOUBLED").Sized(height: Theme.ButtonHeight);
        page._boutonsGroup = Theme.Row("Buttons", Theme.CardGap, take, page._watchAdButton, page._doubleFeedbackObject);
        var words = Theme.Column("Words", Theme.SectionGap, page._listRewardsGroup, page._boutonsGroup);
        words.Components.Add(Beside(words, LinesTop, 600));
        // Reads the width that Beside sets on the same object, so Beside is attached first. In
        // portrait, two children and one gap fill the line: with a width of 1000 and a gap of 20,
        // each gets 490.
        return words.With(new OrientationLayout(isTall =>
        {
            foreach (var button in page._boutonsGroup.Children)
                button.Sized(width: isTall ? (words.Rect.Width - Theme.CardGap) / 2 : 348);
        }));
    }

    /// <summary>The currency counters, to which the picture of the reward moves.</summary>
    private static SceneObject Counters(AIORewardGiftPage page)
    {
        var row = Theme.Row("Counters", Theme.SmallGap);
        var kinds = new[] { (Currencies.CurrencyTypeEnum.Energy, IconName.Energy), (Currencies.CurrencyTypeEnum.Diamond, IconName.Diamonds) };
        foreach (var (currency, icon) in kinds)
        {
            // The component and the visible item share one Label. Giving either its own would
            // separate the counter from what is drawn.
            var counter = new AIOCurrencyCounter { _currency = currency, _counter = new Label() };
            var item = Theme.Counter(icon, counter._counter).Sized(height: 80).Arranged(padding: new(28, 0))
                .With(Theme.Background(Theme.FieldCorner, Theme.Palette.Background.WithAlpha(0.72f)), counter);
            page._currencyWidgets.Add(new(currency, counter));
            row.Children.Add(item);
        }
        row.Arranged(alignment: new(1, 0.5f));
        return row.With(new OrientationLayout(isTall =>
        {
            // Hangs from the upper right corner, so negative offsets move the row into the window.
            row.FromPoint(new(1), new(700, 80), new(isTall ? -Theme.MarginTall : -48, -40));
        }));
    }

    /// <summary>Places pictures on the lower edge of the window. In landscape they are scaled to its width.</summary>
    private static SceneObject Table(params SceneObject[] parts)
    {
        var table = new SceneObject("Table");
        table.Children.AddRange(parts);
        table.FromPoint(new(0), new(TableWidth, TableHeight));
        return new SceneObject("Foot") { Children = { table } }.Filling().With(new WidthFollower(width =>
        {
            // A landscape window 1104 wide gives a scale of 1104 / 2208 = 0.5. In portrait the
            // scale stays 1 and x 1296 lands at 1296 - 836 = 460. The orientation is read only
            // when the width changes.
            bool isTall = OrientationLayout.IsTall;
            table.Rect.Scale = new(isTall ? 1 : width / TableWidth);
            table.Rect.AnchoredPosition = new(isTall ? -TallShift : 0, 0);
        }));
    }

    /// <summary>
    /// The name also selects the picture file, so renaming the object changes what is loaded.
    /// </summary>
    private static SceneObject Part(string name)
    {
        var picture = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false };
        return new SceneObject(name) { Components = { picture, new GiftPicture(picture, name) } }.Filling();
    }

    /// <summary>Places a text at the left margin that all texts share.</summary>
    private static OrientationLayout Beside(SceneObject item, float below, float height) => new(isTall =>
    {
        float side = isTall ? Theme.MarginTall : Theme.Margin;
        item.At(side, (isTall ? WordsTopTall : WordsTop) + below, Math.Min(PageMargins.TallLine, item.Parent!.Rect.Width - 2 * side), height);
    });

    private static SceneObject Page(string name, VantorUI screen, params SceneObject[] content)
    {
        var page = screen.AddFadingTo(new SceneObject(name)).Filling();
        page.Children.AddRange(content);
        return page;
    }

    /// <summary>Calls back with the width of its object whenever that changes.</summary>
    private sealed class WidthFollower(Action<float> follow) : Component
    {
        /// <summary>
        /// Starts at 0, so the first nonzero width triggers the initial placing.
        /// </summary>
        private float _width;

        protected override void OnAfterFrame()
        {
            if (Rect.Width == _width)
                return;
            _width = Rect.Width;
            follow(_width);
        }
    }

    /// <summary>Loads one of the gift's pictures, which differ between universes. Gifts are rare, so it is loaded only when one is shown.</summary>
    private sealed class GiftPicture(Picture picture, string name) : Component
    {
        /// <summary>
        /// Needs an AIORewardDisplay above it when it is created. Loading at each show also picks
        /// up a change of universe.
        /// </summary>
        protected override void OnCreate() => Owner.GetAbove<AIORewardDisplay>()!.OnShowEvent += _ => Load();

        private void Load()
        {
            string universe = Progression.Instance.CurrentUniverse?.MachineName ?? "saltlight";
            picture.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_gift", universe, name), show));
        }
    }
}
