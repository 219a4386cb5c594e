using Corvelle.Engine;

namespace Corvelle;

/// <summary>The picture and name of a game, shown while a chapter of it gets ready. In the multi-story app its scene starts covered by it.</summary>
internal sealed class UI_TransitionPanel : VantorUI, IOnly<UI_TransitionPanel>
{
    private const float SecondsToFadeIn = 0.2f;

    internal Picture? _background;
    internal Picture? _universeLogo;
    internal bool _universeSetNativeSize = true;
    internal Label? _gameLabel;
    private Action? _callbackFinished;
    private float _timeBeforeOut = DefaultTimeBeforeOut;
    private FadeMode _fadeMode;

    private enum FadeMode { None, Fade_In, Fade_Out, Fade_In_And_Out }

    public static UI_TransitionPanel? Instance => Services.Find<UI_TransitionPanel>();

    public static float DefaultTimeBeforeOut => 1;

    public static float DefaultTimeAfterIn => 1;

    public static SceneObject Template()
    {
        var panel = new UI_TransitionPanel
        {
            _background = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _universeLogo = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _gameLabel = new Label { Style = Look.StoryName with { Alignment = new(VerticalAlignment.Bottom, HorizontalAlignment.Left) } },
            _deactivateObjectByDefaultOnHide = false,
        };
        var background = new SceneObject("Background") { Components = { panel._background, new CropToFit(panel._background) { Side = 1 } } }.Filling();
        var logo = new SceneObject("UniverseLogo") { Components = { panel._universeLogo } }.At(Look.Margin, Look.Margin, 400, 120);
        var name = Look.Words(panel._gameLabel, "Game").Filling(Look.Margin, Look.Margin, 0, Look.Margin);
        return Cover.Build(
            panel, Order.Transition, Look.Here.Night, isOpen: true,
            background, new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), logo, name);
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

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateUI();
        if (ConfigSettings.Settings.aioBuild)
            Show();
    }

    private async Steps WaitForStage()
    {
        Show();
        await Wait.Seconds(_timeBeforeOut);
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
        _gameLabel?.Text = game.DisplayName;
        TriggerProcessScripts();
    }
}
