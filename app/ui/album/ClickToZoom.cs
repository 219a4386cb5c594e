using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows a picture as large as the window when it is tapped twice.</summary>
internal sealed class ClickToZoom : Component
{
    /// <summary>Seconds between two taps that belong together.</summary>
    private const double DoubleTap = 0.4;

    /// <summary>The picture to show; null for that of its object.</summary>
    internal Sprite? Img;
    internal SoundClip? sonOuverture = InterfaceSounds.Open;

    private double _lastClick = double.NegativeInfinity;

    public void Click()
    {
        double now = Host.Current.Time;
        if (now - _lastClick < DoubleTap)
            Zoom();
        _lastClick = now;
    }

    public void Zoom()
    {
        if ((Img ?? Owner.Get<Picture>()?.Sprite) is not { } sprite)     // not loaded yet, or missing
            return;
        VantorUI.PlaySoundOneShot(sonOuverture);
        UI_ZoomImage.Instance?.Open(sprite);
    }

    public static void Close()
    {
        UI_ZoomImage.Instance?.Hide();
        if (!ConfigSettings.Settings.aioBuild && UI_Album.Instance is { } album)
            Selection.Current = album.CloseButton;
    }
}
