using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps a camera at the size at which a pixel of a picture is one of the screen.</summary>
internal sealed class PixelPerfect : VantorComponent
{
    /// <summary>Pixels a stage unit.</summary>
    internal float floatable = 100;

    protected override void OnFrame() => Owner.Get<Camera>()?.HalfHeight = Camera.OnScreen.Height / floatable * 0.5f;
}
