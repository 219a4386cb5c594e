using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A sprite on the stage. Its pivot lies at the position of its object.</summary>
public sealed class StageSprite : StageGraphic
{
    private readonly SpriteDrawer _drawer;
    private Sprite? _sprite;
    private ColorMood? _mood;
    private bool _isAdditive;

    public StageSprite() => _drawer = new(this);

    public Sprite? Sprite { get => _sprite; set => Set(ref _sprite, value); }

    /// <summary>A change of colours that several sprites may share.</summary>
    public ColorMood? Mood { get => _mood; set => Set(ref _mood, value); }

    /// <summary>Additive blending, for glows.</summary>
    public bool IsAdditive { get => _isAdditive; set => Set(ref _isAdditive, value); }

    /// <summary>Stage units, at a scale of 1.</summary>
    public Vector2 Size => _sprite == null ? Vector2.Zero : _sprite.Size / _sprite.PixelsPerUnit;

    /// <summary>The lower left and the upper right corner on the stage.</summary>
    public (Vector2 Min, Vector2 Max) Bounds
    {
        get
        {
            if (_sprite == null)
                return (Rect.WorldPosition, Rect.WorldPosition);
            var toWorld = Rect.ToWorld;
            var low = -_sprite.Pivot * Size;
            var high = low + Size;
            var corners = new[] { low, high, new Vector2(low.X, high.Y), new(high.X, low.Y) }.Select(corner => Vector2.Transform(corner, toWorld)).ToArray();
            return (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        }
    }

    internal override int LookVersion => Version + (_mood?.Version ?? 0);

    protected internal override bool IsOpaque => !_isAdditive && Color.A >= 1 && _sprite?.Texture.Image is { AlphaType: SKAlphaType.Opaque };

    /// <summary>
    /// Returns whether the sprite can be shown without being scaled first. If not, another thread begins to scale it: call
    /// this until it returns true, so that no frame is delayed when the sprite is shown.
    /// </summary>
    public bool Prepare()
    {
        if (_sprite == null || Camera.Main is not { } camera)
            return true;
        var (size, toParent) = Box();
        var (corner, view) = Camera.View();
        var toPixels = toParent * (Owner.Parent?.Rect.ToWorld ?? Matrix3x2.Identity) * camera.ToPixels(corner, view);
        return _drawer.Prepare(
            _sprite, new SKRect(0, 0, size.X, size.Y), new SpriteLook(Color, Mood: _mood),
            new SKMatrix(toPixels.M11, toPixels.M21, toPixels.M31, toPixels.M12, toPixels.M22, toPixels.M32, 0, 0, 1));
    }

    internal override (Vector2 Size, Matrix3x2 ToParent) Box()
    {
        var size = Size;
        var pivot = _sprite?.Pivot ?? Vector2.Zero;
        return (size, new Matrix3x2(1, 0, 0, -1, -pivot.X * size.X, (1 - pivot.Y) * size.Y) * Rect.ToParent);
    }

    protected internal override void Draw(in DrawContext context) => _drawer.Draw(
        context, _sprite, new SKRect(0, 0, context.Size.X, context.Size.Y), new SpriteLook(Color, IsAdditive: _isAdditive, Mood: _mood));
}
