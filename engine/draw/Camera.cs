using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// The camera in front of the stage. Its picture is 16:9 and as large as fits into the window: in the middle of a landscape
/// window, in the upper part of a portrait one.
/// </summary>
public sealed class Camera : Component
{
    public const float Ratio = 16f / 9;

    private float _halfHeight = 5;

    /// <summary>Half the height of the visible area, in stage units. Smaller values zoom in.</summary>
    public float HalfHeight
    {
        get => _halfHeight;
        set
        {
            _halfHeight = value;
            if (Owner != null)
                Owner.Touch();
        }
    }

    /// <summary>The first active camera of the scene.</summary>
    public static Camera? Main => Scenes.First<Camera>();

    /// <summary>The window, in pixels.</summary>
    public static Vector2 PixelSize => Host.Current.ScreenSize;

    /// <summary>Where in the window the stage is seen.</summary>
    public static PixelRect OnScreen
    {
        get
        {
            var (corner, size) = View();
            return new(corner.X, PixelSize.Y - corner.Y - size.Y, size.X, size.Y);
        }
    }

    /// <summary>Where the stage is seen, in pixels, y downwards.</summary>
    internal static (Vector2 Corner, Vector2 Size) View()
    {
        var screen = PixelSize;
        float width = Math.Min(screen.X, MathF.Round(screen.Y * Ratio));
        float height = Math.Min(screen.Y, MathF.Round(screen.X / Ratio));
        float above = screen.Y > screen.X ? Math.Max(0, MathF.Round(screen.Y * (1 - Stage.Foot)) - height) : MathF.Floor((screen.Y - height) / 2);
        return (new(MathF.Floor((screen.X - width) / 2), above), new(width, height));
    }

    /// <summary>Transforms stage units into pixels of a picture, y downwards.</summary>
    /// <param name="corner">The corner of the stage in the picture; <paramref name="size"/> is its size there.</param>
    internal Matrix3x2 ToPixels(Vector2 corner, Vector2 size)
    {
        float scale = size.Y / (2 * _halfHeight);
        return Matrix3x2.Invert(Rect.ToWorld, out var fromWorld)
            ? fromWorld * new Matrix3x2(scale, 0, 0, -scale, corner.X + size.X / 2, corner.Y + size.Y / 2)
            : Matrix3x2.Identity;
    }
}
