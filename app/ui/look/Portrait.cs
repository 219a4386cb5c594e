using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Places a picture in a smaller frame so that the character on its right side is visible, whatever shape the frame has.</summary>
internal sealed class Portrait(Picture picture) : Component
{
    /// <summary>The picture's height in relation to that of the frame.</summary>
    private const float Growth = 1.63f;

    /// <summary>The part of the picture that is cut off above.</summary>
    private const float Above = 0.05f;

    private (Sprite? Sprite, Vector2 Frame, float Middle) _placed;

    /// <summary>Which part of the picture, from its left, is in the middle of the frame.</summary>
    public float Middle { get; set; }

    protected override void OnAfterFrame()
    {
        var now = (picture.Sprite, Frame: Owner.Parent!.Rect.Size, Middle);
        if (now == _placed || now.Sprite is not { } sprite)
            return;
        _placed = now;
        var size = sprite.Size * Math.Max(Growth * now.Frame.Y / sprite.Size.Y, now.Frame.X / sprite.Size.X);
        float left = Math.Clamp(now.Frame.X / 2 - Middle * size.X, now.Frame.X - size.X, 0);
        Owner.At(left, -Above * size.Y, size.X, size.Y);
    }
}
