using Corvelle.Engine;

namespace Corvelle;

/// <summary>The picture and name of a game, shown while a chapter of it gets ready. In the multi-story app its scene starts covered by it.</summary>
internal sealed class UI_TransitionPanel : VantorUI, ISingleton<UI_TransitionPanel>
{
    private const float SecondsToFadeIn = 0.2f;

    /// <summary>The first picture of a chapter comes up softly.</summary>
    private const float SecondsToStage = 0.4f;

    internal Picture _background = null!;
    internal Picture _universeLogo = null!;
    internal bool _universeSetNativeSize = true;
    internal Label _gameLabel = null!;

    /// <summary>All that is seen of it. Without that it is only dark.</summary>
    internal SceneObject _title = null!;
    private Action? _callbackFinished;
    private float _timeBeforeOut = DefaultTimeBeforeOut;
    private FadeMode _fadeMode;
    private double _lastCovered;

    private enum FadeMode { None, Fade_In, Fade_Out, Fade_In_And_Out }

    public static UI_TransitionPanel? Instance => Services.Find<UI_TransitionPanel>();

    /// <summary>Something of it still lies over the story.</summary>
    public static bool Covers => Instance is { _canvas.Enabled: true };

    /// <summary>When it lay over the story last.</summary>
    public static double LastCovered => Instance?._lastCovered ?? 0;

    public static float DefaultTimeBeforeOut => 1;

    public static float DefaultTimeAfterIn => 1;

    public static SceneObject Template()
    {
        var panel = new UI_TransitionPanel
        {
            _background = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _universeLogo = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _gameLabel = new Label { Style = Theme.StoryName with { Alignment = new(VerticalAlignment.Bottom, HorizontalAlignment.Left) } },
            _deactivateObjectByDefaultOnHide = false,
        };
        var logo = new SceneObject("UniverseLogo") { Components = { panel._universeLogo } }.At(0, 0, 400, 120);
        var name = Theme.Text(panel._gameLabel, "Game");
        name.Components.Add(new OrientationLayout(isTall =>
        {
            float side = isTall ? Theme.MarginTall : Theme.Margin;
            logo.Rect.AnchoredPosition = new(side, -Theme.Margin);
            name.Filling(side, side, 0, Theme.Margin);
        }));
        panel._title = new SceneObject("Title")
        {
            Children = { HeaderPage.Template(panel._background), new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), logo, name },
        }.Filling();
        var cover = Cover.Build(panel, ZOrder.Transition, Theme.Palette.Background, isOpen: true, panel._title);
        var fade = cover.Get<TweenUICanvasGroupAlpha>()!;
        (fade.Duration, fade._handleInteractableStatus) = (SecondsToStage, false);         // the pointer is its own until it has gone
        return cover;
    }

    /// <summary>The callback doesn't wait until it has faded in.</summary>
    public void FadeIn(Action? callbackFinished)
    {
        if (_fadeMode == FadeMode.Fade_In)
            return;
        bool breaksOff = _fadeMode == FadeMode.Fade_In_And_Out;
        _fadeMode = FadeMode.Fade_In;
        if (breaksOff)
        {
            StopRoutine(nameof(FadeInAndOut));
            _callbackFinished?.Invoke();
        }
        Show();
        callbackFinished?.Invoke();
    }

    public void FadeOut(Action? callbackFinished)
    {
        if (_fadeMode is FadeMode.Fade_Out or FadeMode.Fade_In_And_Out)
            return;
        _fadeMode = FadeMode.Fade_Out;
        Hide();
        callbackFinished?.Invoke();
    }

    /// <summary>Covers at least this long, and until the stage is complete.</summary>
    public void FadeInAndOut(float timeBeforeOut, Action? callbackFinished)
    {
        (_timeBeforeOut, _callbackFinished) = (timeBeforeOut, callbackFinished);
        _fadeMode = FadeMode.Fade_In_And_Out;
        StartRoutine(nameof(FadeInAndOut), WaitForStage());
    }

    public override void Show()
    {
        if (!IsShown)
            _title.Active = true;
        base.Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateUI();
        if (ConfigSettings.Settings.aioBuild)
            Show();
    }

    protected override void OnFrame()
    {
        if (Covers)
            _lastCovered = Host.Current.Time;
    }

    private async Coroutine WaitForStage()
    {
        Show();
        double end = Host.Current.Time + _timeBeforeOut;
        await Wait.Until(() => AIOAvatarSettings.Instance is { IsShown: true } || _title is { Active: false } || (Host.Current.Time >= end && UI_NewChapter.IsStaged));
        if (!UI_NewChapter.IsStaged)
        {
            // Who gives her name has seen the title: it doesn't come up once more.
            await Wait.Seconds(SecondsToStage);
            _title.Active = false;
            await Wait.Until(static () => UI_NewChapter.IsStaged);
        }
        await HistoireGoogleFU.WaitForSceneryAssetsLoading();
        Hide();
        _callbackFinished?.Invoke();
        _fadeMode = FadeMode.Fade_Out;
    }

    private void UpdateUI()
    {
        if (Progression.Instance.CurrentBook?.BookGame is not { } game)
            return;
        if (_background is { } background)
        {
            background.Sprite = null;
            game.GetAsyncBackgroundHeaderSprite(sprite =>
            {
                background.Color = Color.White.WithAlpha(0);
                background.DisplayAsyncSprite(sprite, null, 1, SecondsToFadeIn);
                TriggerProcessScripts();
            });
        }
        if (_universeLogo is { } logo)
        {
            game.Universe.Assets?.SetAsyncSpriteTextImage(logo, null);
            if (_universeSetNativeSize)
                logo.UseNativeSize();
        }
        _gameLabel.Text = game.DisplayName;
        TriggerProcessScripts();
    }
}
