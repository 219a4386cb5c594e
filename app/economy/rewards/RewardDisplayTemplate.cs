using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the gift and what is in it.</summary>
internal static class RewardDisplayTemplate
{
    private const int Slots = 3;

    public static SceneObject Make()
    {
        var gift = Look.Image(IconName.Rewards, 300, Look.Saltlight.Accent);
        var hint = Look.Text("", Look.Question with { Color = Look.Soft }).Saying("GIFT_OPEN").At(0, 0, 900, 60);
        hint.Rect.Anchor = hint.Rect.Pivot = new(0.5f);
        hint.Rect.AnchoredPosition = new(0, -280);
        var closed = new AIORewardOpenGiftPage { _tapToContinueObject = hint };
        var closedPage = Page("Gift", closed, new HitArea(), new TapArea(closed.Continue), new SceneObject("Box") { Children = { gift } }, hint);

        var rewards = Enumerable.Range(0, Slots).Select(static _ => new Label { Style = Look.PageTitle with { Size = 112, LineSpacing = 120, Alignment = Look.Centered } }).ToArray();
        var lines = Look.Column("Rewards", Look.Tight, [.. rewards.Select(static label => Look.Words(label, "Reward"))]);
        var doubled = Look.Text("", Look.Question with { Color = Look.Saltlight.Accent }).Saying("REWARD_DOUBLED");
        var page = new AIORewardGiftPage { _rewards = rewards, _listRewardsGroup = lines, _doubleFeedbackObject = doubled };
        var watch = Look.Button("Double", page.WatchAd, ButtonKind.Plain, IconName.Ad).Saying("REWARD_DOUBLE");
        var buttons = Look.Buttons(watch, Look.Button("Take", page.Continue, ButtonKind.Lit).Saying("REWARD_TAKE"));
        (page._watchAdButton, page._boutonsGroup) = (watch, buttons);
        // The place of the buttons stays when they go.
        var below = new SceneObject("Below") { Components = { new LayoutGroup { Widths = ChildSize.Fit } }, Children = { buttons } }.Sized(height: Look.ButtonHeight);
        var content = Look.Column("Content", Look.Sections, lines, doubled, below).Sized(width: 640);
        var openPage = Page("Content", page, null, null, new SceneObject("Place") { Components = { new LayoutGroup { Alignment = new(0.5f) } }, Children = { content } }.Filling(top: Look.Sections + Look.ButtonHeight));      // so that the light comes from what is given

        var stage = new MotionPlayer();
        var title = new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime };
        var display = new AIORewardDisplay
        {
            _giftToOpenPage = closed,
            _rewardDisplayPage = page,
            _titleTweenUI = title,
            _animationComp = stage,
            _openingGiftAnimationStart = new("shake", 0.4f) { Rotation = { { 0.1f, 7 }, { 0.2f, -7 }, { 0.3f, 5 }, { 0.4f, 0 } } },
            _openingGiftAnimationLoop = new("glow", 0.8f) { Loops = true, Scale = { { 0, 1 }, { 0.4f, 1.06f }, { 0.8f, 1 } } },
            _openingGiftAnimationEnd = new("open", 0.2f) { Scale = { { 0.2f, 1 } } },
            _closeRewardAnimationStart = new("take", 0.3f) { Scale = { { 0.3f, 1.05f } } },
            _closeRewardAnimationEnd = new("leave", 0.3f) { Scale = { { 0.3f, 1 } } },
            _audioSource = new SoundSource(),
            _step0Clip = InterfaceSounds.Reveal,
            _step1Clip = InterfaceSounds.Gift,
            _step2Clip = InterfaceSounds.Success,
            _step3Clip = InterfaceSounds.Press,
        };
        var light = new SceneObject("Light") { Components = { new SunRays(), new TweenUIRotate { _speed = 0.02f } } };
        light.Rect.SizeDelta = new(1700, 1700);
        var head = new SceneObject("Title") { Components = { new CanvasGroup { Alpha = 0 }, title } };
        head.Children.Add(Look.Text("", Look.PageTitle with { Alignment = Look.Centered }).Saying("GIFT_TITLE").Filling());
        (head.Rect.SizeDelta, head.Rect.AnchoredPosition) = (new(1100, 100), new(0, 400));
        var moving = new SceneObject("Stage") { Components = { stage }, Children = { closedPage, openPage } }.Filling();
        var cover = Cover.Build(display, Order.Gift, Look.Saltlight.Night.WithAlpha(0.96f), isOpen: false, light, head, moving);
        cover.Components.Add(display._audioSource);
        return cover;
    }

    private static SceneObject Page(string name, VantorUI screen, HitArea? ground, Component? tap, params SceneObject[] content)
    {
        var page = new SceneObject(name) { Components = { new Canvas { Enabled = false }, new HitTester(), screen } }.Filling();
        if (ground != null)
            page.Components.Add(ground);
        if (tap != null)
            page.Components.Add(tap);
        page.Children.AddRange(content);
        return page;
    }
}
