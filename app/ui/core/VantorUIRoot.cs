using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stands on the root of a scene's interface, and turns its canvas when the window is pulled wide or tall.</summary>
internal sealed class VantorUIRoot : VantorComponent, IOnly<VantorUIRoot>
{
    /// <summary>While a window is being pulled, nothing is arranged anew.</summary>
    private const float SecondsToStandStill = 0.2f;

    private static readonly string[] _rootNames = ["UI", "UI_AiO", "UI_accueil", "Canvas"];

    /// <summary>None in a scene without an interface.</summary>
    public static VantorUIRoot? Instance
    {
        get
        {
            if (Services.Find<VantorUIRoot>() is null && FindRoot() is { } root)
                root.Components.Add(new VantorUIRoot());
            return Services.Find<VantorUIRoot>();
        }
    }

    public CanvasScaler? CanvasScaler => Owner.GetAbove<CanvasScaler>();

    /// <summary>Canvas units.</summary>
    public int ScreenSizeRelativeToCanvasScalerWidth { get; private set; }

    public int ScreenSizeRelativeToCanvasScalerHeight { get; private set; }

    public static SceneObject? FindRoot() => _rootNames.Select(Scenes.Find).FirstOrDefault(static root => root != null);

    public static UIResponsiveCode GetResponsiveCode() =>
        (SafeArea.MainSafeArea?.Rect ?? FindRoot()?.Rect) is { } room ? UIResponsiveCode.For(room.Size) : UIResponsiveCode.Default;

    protected override void OnCreate()
    {
        Turn();
        SafeArea.onResolutionChange += FollowWindow;
        WhenGone(() => SafeArea.onResolutionChange -= FollowWindow);
    }

    protected override void OnFirstFrame() => RegisterOnAccessibilityChangeEvent();

    protected override void OnDestroy() => UnregisterOnAccessibilityChangeEvent();

    protected override void OnAccessibilityChangeEventHandler()
    {
        Measure();
        foreach (var screen in Owner.GetBelow<VantorUI>(inactive: true))
            screen.RefreshLayoutGroups();
    }

    private void FollowWindow() => StartRoutine(nameof(FollowWindow), TurnWhenStill());

    private async Steps TurnWhenStill()
    {
        await Wait.Seconds(SecondsToStandStill);
        Turn();
        Accessibility.Instance.TriggerOnChangeEvent();
    }

    private void Turn()
    {
        if (CanvasScaler is { Reference: var size } scaler && size.X > size.Y != SafeArea.IsLandscape)
            scaler.Reference = new(size.Y, size.X);
        Measure();
    }

    private void Measure() =>
        (ScreenSizeRelativeToCanvasScalerWidth, ScreenSizeRelativeToCanvasScalerHeight) = ((int)Rect.Width, (int)Rect.Height);
}
