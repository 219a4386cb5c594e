using Corvelle.Engine;

namespace Corvelle;

/// <summary>Zooms a camera so that one pixel of a picture is one pixel on the screen.</summary>
internal sealed class PixelPerfect : VantorComponent
{
    /// <summary>Pixels per stage unit.</summary>
    internal float floatable = 100;

    protected override void OnFrame() => Owner.Get<Camera>()?.HalfHeight = Camera.OnScreen.Height / floatable * 0.5f;
}
