using Corvelle.Engine;

namespace Corvelle;

/// <summary>Arranges a part of a page for landscape or portrait, and again when the window is resized.</summary>
internal sealed class OrientationLayout(Action<bool> arrange) : VantorComponent
{
    public static bool IsTall => Host.Current.ScreenSize is var screen && screen.Y > screen.X;

    protected override void OnCreate()
    {
        Arrange();
        Host.Current.Resized += Arrange;
        WhenDestroyed(() => Host.Current.Resized -= Arrange);
    }

    /// <summary>Arranges again, because the canvas gets the orientation of the window only after <see cref="Host.Resized"/>.</summary>
    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange() => arrange(IsTall);
}
