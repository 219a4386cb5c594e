using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stands on the root of a scene's interface, and turns its canvas when the window is pulled wide or tall.</summary>
internal sealed class VantorUIRoot : VantorComponent, ISingleton<VantorUIRoot>
{
    /// <summary>While a window is being pulled, pages aren't told of each size.</summary>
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

    // Anew, and so after the one beside it that gives the canvas its size.
    protected override void OnFirstFrame() => RegisterOnAccessibilityChangeEvent();

    protected override void OnAccessibilityChangeEventHandler()
    {
        foreach (var screen in Owner.GetBelow<VantorUI>(inactive: true))
            screen.RefreshLayoutGroups();
    }

    /// <summary>In a canvas that lies the wrong way pages would be half their size. A mere change of size can wait.</summary>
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

    /// <returns>Whether the window lies another way than before.</returns>
    private bool Turn()
    {
        if (CanvasScaler is not { Reference: var size } scaler || size.X > size.Y == SafeArea.IsLandscape)
            return false;
        scaler.Reference = new(size.Y, size.X);
        return true;
    }
}
