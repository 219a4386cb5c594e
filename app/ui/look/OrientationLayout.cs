using Corvelle.Engine;

namespace Corvelle;

/// <summary>Arranges a part for the shape of the window, and again when that changes. New pages ask this alone.</summary>
internal sealed class OrientationLayout(Action<bool> arrange) : VantorComponent
{
    public static bool IsTall => Host.Current.ScreenSize is var screen && screen.Y > screen.X;

    protected override void OnCreate()
    {
        Arrange();
        Host.Current.Resized += Arrange;
        WhenDestroyed(() => Host.Current.Resized -= Arrange);
    }

    /// <summary>Only now the canvas lies as the window does.</summary>
    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange() => arrange(IsTall);
}
