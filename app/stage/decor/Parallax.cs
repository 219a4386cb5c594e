using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Moves a layer a little when the phone is tilted, so that the picture has depth.</summary>
internal sealed class Parallax : VantorComponent
{
    internal Vector2 speed = new(2);
    internal Vector2 direction = new(-1, 0);
    internal float minX = -0.8f;
    internal float minY = -0.8f;
    internal float maxX = 0.8f;
    internal float maxY = 0.8f;

    /// <summary>Tilting to the sides moves it up and down, and the other way round.</summary>
    internal bool horizontalMoveVertical;

    protected override void OnFrame()
    {
        var tilt = Tilt.Instance.Acceleration;
        if (tilt.Length() > 1)
            tilt = Vector2.Normalize(tilt);
        if (horizontalMoveVertical)
            tilt = new(tilt.Y, tilt.X);
        var place = Rect.LocalPosition;
        var way = Vector2.Clamp(place + speed * direction * 2 * tilt, new(minX, minY), new(maxX, maxY)) - place;
        Rect.LocalPosition = place + way * Host.FrameLength;
    }
}
