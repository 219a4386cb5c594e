using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the game scene with the game's picture and name while a chapter is being loaded. In the multi-story app the scene starts covered.</summary>
internal sealed class UI_TransitionPanel : VantorUI, ISingleton<UI_TransitionPanel>
{
    private const float SecondsToFadeIn = 0.2f;

    /// <summary>Duration of the fade from the title to the stage.</summary>
    private const float SecondsToStage = 0.4f;

    internal Picture _background = null!;
    internal Picture _universeLogo = null!;
    internal bool _universeSetNativeSize = true;
    internal Label _gameLabel = null!;

    /// <summary>Picture, logo and name. While it is inactive, the cover is plain dark.</summary>
    internal SceneObject _title = null!;
    private Action? _callbackFinished;
    private float _timeBeforeOut = DefaultTimeBeforeOut;
    private FadeMode _fadeMode;
    private double _lastCovered;

    private enum FadeMode { None, Fade_In, Fade_Out, Fade_In_And_Out }

    public static UI_TransitionPanel? Instance => Services.Find<UI_TransitionPanel>();

    /// <summary>Whether the story is covered, also while the cover fades out.</summary>
    public static bool Covers => Instance is { _canvas.Enabled: true };

    /// <summary>The last time at which the story was covered.</summary>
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
            Children =
            {
                HeaderPage.Template(panel._background),
                new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(),
                logo,
                name,
            },
        }.Filling();
        var cover = Cover.Build(panel, ZOrder.Transition, Theme.Palette.Background, isOpen: true, panel._title);
        var fade = cover.Get<TweenUICanvasGroupAlpha>()!;
        fade.Duration = SecondsToStage;
        fade._handleInteractableStatus = false;  // catches the pointer until it has faded out completely
        return cover;
    }

    /// <summary>Calls the callback at once, not after the fade.</summary>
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

    /// <summary>Covers the scene for at least this many seconds, and until the stage is loaded.</summary>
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
        await Wait.Until(() =>
            AIOAvatarSettings.Instance is { IsShown: true } || _title is { Active: false } || (Host.Current.Time >= end && UI_NewChapter.IsStaged));
        if (!UI_NewChapter.IsStaged)
        {
            // A name is being asked for, over the title. When that is done, the title isn't shown again.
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
