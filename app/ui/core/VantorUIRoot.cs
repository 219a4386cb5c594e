using Corvelle.Engine;

namespace Corvelle;

/// <summary>Component on the root of a scene's interface: keeps the canvas in the same orientation as the window.</summary>
internal sealed class VantorUIRoot : VantorComponent, ISingleton<VantorUIRoot>
{
    /// <summary>Pages are notified of a new window size only when it hasn't changed for this time.</summary>
    private const float SecondsToStandStill = 0.2f;

    private static readonly string[] _rootNames = ["UI", "UI_AiO", "UI_accueil", "Canvas"];

    /// <summary>Null in a scene without an interface.</summary>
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
    public int ScreenSizeRelativeToCanvasScalerWidth => (int)Rect.Width;

    public int ScreenSizeRelativeToCanvasScalerHeight => (int)Rect.Height;

    public static SceneObject? FindRoot() => _rootNames.Select(Scenes.Find).FirstOrDefault(static root => root != null);

    public static UIResponsiveCode GetResponsiveCode() =>
        (SafeArea.MainSafeArea?.Rect ?? FindRoot()?.Rect) is { } room ? UIResponsiveCode.For(room.Size) : UIResponsiveCode.Default;

    protected override void OnCreate()
    {
        Turn();
        SafeArea.onResolutionChange += FollowWindow;
        WhenDestroyed(() => SafeArea.onResolutionChange -= FollowWindow);
    }

    // Registers again, so that this handler runs after that of the component beside it, which sets the size of the canvas.
    protected override void OnFirstFrame() => RegisterOnAccessibilityChangeEvent();

    protected override void OnAccessibilityChangeEventHandler()
    {
        foreach (var screen in Owner.GetBelow<VantorUI>(inactive: true))
            screen.RefreshLayoutGroups();
    }

    /// <summary>Notifies pages at once of a new orientation, because they would be shown at half their size. Other changes can wait.</summary>
    private void FollowWindow()
    {
        StopRoutine(nameof(TellWhenStill));
        if (Turn())
            Accessibility.Instance.TriggerOnChangeEvent();
        else
            StartRoutine(nameof(TellWhenStill), TellWhenStill());
    }

    private static async Coroutine TellWhenStill()
    {
        await Wait.Seconds(SecondsToStandStill);
        Accessibility.Instance.TriggerOnChangeEvent();
    }

    /// <returns>Whether the orientation of the window has changed.</returns>
    private bool Turn()
    {
        if (CanvasScaler is not { Reference: var size } scaler || size.X > size.Y == SafeArea.IsLandscape)
            return false;
        scaler.Reference = new(size.Y, size.X);
        return true;
    }
}
