using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the gift and what is in it: it stands on a table before the place of the story.</summary>
internal static class RewardDisplayTemplate
{
    private const int Slots = 3;

    private const float WordsTop = 376, WordsTopTall = 240, LinesTop = 136;

    /// <summary>The pictures are drawn for a window of this size. In a tall one they stand farther left.</summary>
    private const float TableWidth = 2208, TableHeight = 1242, TallShift = 836;

    public static SceneObject Make()
    {
        var hint = Look.Text("", Look.Question with { Color = Look.Soft, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) }).Saying("GIFT_OPEN");
        var closed = new AIORewardOpenGiftPage { _tapToContinueObject = hint };
        var closedPage = Page("Gift", closed, Table(Part("shut")), hint).With(new HitArea(), new TapArea(closed.Continue));
        hint.Components.Add(Beside(hint, LinesTop, 60));

        var page = new AIORewardGiftPage
        {
            _globalRewardType = new Picture { CatchesPointer = false },
            _rewards = [.. Enumerable.Range(0, Slots).Select(static _ => new Label { Style = Look.Body with { Font = Look.Medium, Size = 44, LineSpacing = 60 } })],
        };
        var prize = new SceneObject("Reward") { Components = { page._globalRewardType } };
        var (light, stage) = (new Picture { Sprite = SoftShapes.Glow, IsLight = true, Color = Look.Here.Accent.WithAlpha(0), CatchesPointer = false }, new MotionPlayer());
        var shine = new SceneObject("Light") { Components = { light, stage } }.At(936, 240, 1200, 1000);
        var gift = new SceneObject("Open") { Components = { new HitArea(), new Tappable(page.TakeByTap), new LeadsOn { HearsAfter = 2 } } }.At(900, 356, 1040, 780);
        var openPage = Page("Content", page, Table(Part("open"), prize.At(1296, 356, 480, 548), Part("front"), gift), Words(page), Counters(page));

        var title = new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime };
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
        head.Children.Add(Look.Text("", Look.StoryName with { MaxLines = 1 }).Saying("GIFT_TITLE").Filling());
        head.Components.Add(Beside(head, 0, 108));
        var shade = new Shade { Deepest = 0.96f };
        var ground = new SceneObject("Place")
        {
            Components = { new WideOrTall(isTall => shade.From = isTall ? FillSide.Top : FillSide.Left) },
            Children =
            {
                // Larger than the window: its light stands behind the gift.
                new SceneObject("Picture") { Components = { display._place, new CropToFit(display._place) } }.Filling(0, -552, -155, -155),
                new SceneObject("Shade") { Components = { shade } }.Filling(),
            },
        }.Filling();
        return Cover.Build(display, Order.Gift, Look.Here.Night, isOpen: false, ground, Table(shine), closedPage, openPage, head).With(display._audioSource);
    }

    /// <summary>A line for each thing won, and what can be done with it.</summary>
    private static SceneObject Words(AIORewardGiftPage page)
    {
        page._listRewardsGroup = Look.Column("Rewards", Look.Tight, [.. page._rewards.Select(static label => Look.Words(label, "Reward"))]);
        var take = Look.Button("Take", page.Continue, ButtonKind.Lit).Saying("REWARD_TAKE").With(new WayOn());
        page._watchAdButton = Look.Button("Double", page.WatchAd, ButtonKind.Plain, IconName.Ad).Saying("REWARD_DOUBLE");
        page._doubleFeedbackObject = Look.Text("", Look.ButtonWords with { Font = Look.Bold, Color = Look.Here.Accent, MaxSize = 44 })
            .Saying("REWARD_DOUBLED").Sized(height: Look.ButtonHeight);
        page._boutonsGroup = Look.Row("Buttons", Look.Between, take, page._watchAdButton, page._doubleFeedbackObject);
        var words = Look.Column("Words", Look.Sections, page._listRewardsGroup, page._boutonsGroup);
        words.Components.Add(Beside(words, LinesTop, 600));
        return words.With(new WideOrTall(isTall =>
        {
            foreach (var button in page._boutonsGroup.Children)
                button.Sized(width: isTall ? (words.Rect.Width - Look.Between) / 2 : 348);
        }));
    }

    /// <summary>What was won goes there.</summary>
    private static SceneObject Counters(AIORewardGiftPage page)
    {
        var row = Look.Row("Counters", Look.Tight);
        foreach (var (currency, icon) in new[] { (Currencies.CurrencyTypeEnum.Energy, IconName.Energy), (Currencies.CurrencyTypeEnum.Diamond, IconName.Diamonds) })
        {
            var counter = new AIOCurrencyCounter { _currency = currency, _counter = new Label() };
            var item = Look.Counter(icon, counter._counter).Sized(height: 80).Arranged(padding: new(28, 0))
                .With(Look.Ground(Look.FieldCorner, Look.Here.Night.WithAlpha(0.72f)), counter);
            page._currencyWidgets.Add(new(currency, counter));
            row.Children.Add(item);
        }
        row.Arranged(alignment: new(1, 0.5f));
        return row.With(new WideOrTall(isTall =>
        {
            row.FromPoint(new(1), new(700, 80), new(isTall ? -Look.MarginTall : -48, -40));
        }));
    }

    /// <summary>As wide as the window, on its lower edge.</summary>
    private static SceneObject Table(params SceneObject[] parts)
    {
        var table = new SceneObject("Table");
        table.Children.AddRange(parts);
        table.FromPoint(new(0), new(TableWidth, TableHeight));
        return new SceneObject("Foot") { Children = { table } }.Filling().With(new WidthFollower(width =>
        {
            bool isTall = WideOrTall.IsTall;
            table.Rect.Scale = new(isTall ? 1 : width / TableWidth);
            table.Rect.AnchoredPosition = new(isTall ? -TallShift : 0, 0);
        }));
    }

    private static SceneObject Part(string name)
    {
        var picture = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false };
        return new SceneObject(name) { Components = { picture, new GiftPicture(picture, name) } }.Filling();
    }

    /// <summary>All words of a gift stand on one edge.</summary>
    private static WideOrTall Beside(SceneObject item, float below, float height) => new(isTall =>
    {
        float side = isTall ? Look.MarginTall : Look.Margin;
        item.At(side, (isTall ? WordsTopTall : WordsTop) + below, Math.Min(PageMargins.TallLine, item.Parent!.Rect.Width - 2 * side), height);
    });

    private static SceneObject Page(string name, VantorUI screen, params SceneObject[] content)
    {
        var page = screen.AddFadingTo(new SceneObject(name)).Filling();
        page.Children.AddRange(content);
        return page;
    }

    /// <summary>Tells how wide its object is, whenever that changes.</summary>
    private sealed class WidthFollower(Action<float> follow) : Component
    {
        private float _width;

        protected override void OnAfterFrame()
        {
            if (Rect.Width == _width)
                return;
            _width = Rect.Width;
            follow(_width);
        }
    }

    /// <summary>Each universe wraps its gifts in its own way. Most of the time there is none: it loads when one is shown.</summary>
    private sealed class GiftPicture(Picture picture, string name) : Component
    {
        protected override void OnCreate() => Owner.GetAbove<AIORewardDisplay>()!.OnShowEvent += _ => Load();

        private void Load()
        {
            string universe = Progression.Instance.CurrentUniverse?.MachineName ?? "saltlight";
            picture.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_gift", universe, name), show));
        }
    }
}
