using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A sprite on the screen, drawn into the rectangle of its object. Without a sprite it is a plain rectangle of its colour.</summary>
public class Picture : Graphic, IContentSize
{
    private readonly SpriteDrawer _drawer;
    private SpriteDrawer? _fading;
    private int _expected;
    private (Sprite? Sprite, float Part)? _before;
    private Sprite? _sprite;
    private SpriteLook _look = new(Color.White);

    public Picture() => _drawer = new(this);

    /// <summary>Raised when <see cref="Sprite"/> or <see cref="IsGrey"/> has changed.</summary>
    public event Action? Changed;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            bool isOtherSize = _sprite?.Size != value?.Size;
            _sprite = value;
            Redraw();
            if (isOtherSize)
                TellLayout();
            Changed?.Invoke();
        }
    }

    public SpriteShape Shape
    {
        get => _look.Shape;
        set
        {
            Change(_look with { Shape = value });
            TellLayout();
        }
    }

    /// <summary>The visible part of a picture with <see cref="SpriteShape.Filled"/>, from 0 to 1.</summary>
    public float Fill { get => _look.Fill; set => Change(_look with { Fill = Math.Clamp(value, 0, 1) }); }

    /// <summary>The side from which a filled picture grows.</summary>
    public FillSide FillFrom { get => _look.From; set => Change(_look with { From = value }); }

    /// <summary>Canvas units per pixel: for the native size, for tiles, and for the borders of a sliced picture.</summary>
    public float UnitsPerPixel
    {
        get => _look.Scale;
        set
        {
            Change(_look with { Scale = value });
            TellLayout();
        }
    }

    /// <summary>Without colour, as disabled things are drawn.</summary>
    public bool IsGrey
    {
        get => _look.IsGrey;
        set
        {
            if (IsGrey == value)
                return;
            Change(_look with { IsGrey = value });
            Changed?.Invoke();
        }
    }

    /// <summary>Additive blending, for glows.</summary>
    public bool IsAdditive { get => _look.IsAdditive; set => Change(_look with { IsAdditive = value }); }

    /// <summary>The sprite's own size in canvas units; null without a sprite.</summary>
    public Vector2? NativeSize => _sprite?.Size * UnitsPerPixel;

    bool IContentSize.HasContentSize => _sprite != null && Shape is SpriteShape.Simple or SpriteShape.Filled;

    float IContentSize.PreferredWidth => NativeSize?.X ?? 0;

    protected internal override bool IsOpaque => Color.A >= 1 && !IsAdditive && Shape != SpriteShape.Filled
        && (_sprite == null || Shape == SpriteShape.Simple && _sprite.Texture.Image?.AlphaType == SKAlphaType.Opaque);

    float IContentSize.PreferredHeight(float width) => NativeSize?.Y ?? 0;

    /// <summary>Clears the picture and requests a sprite. The response is ignored after a newer request, or if the picture has been destroyed.</summary>
    /// <param name="show">Called with the sprite, or with null if there is none.</param>
    public void Expect(Action<Action<Sprite?>> ask, Action<Sprite?> show)
    {
        int expected = ++_expected;
        Sprite = null;
        Color = Color.WithAlpha(0);
        ask(sprite =>
        {
            if (expected == _expected && Alive(this))
                show(sprite);
        });
    }

    /// <summary>Fades from what is shown into another sprite.</summary>
    public void FadeTo(Sprite sprite, float seconds)
    {
        async Coroutine Fade(Sprite? before)
        {
            Sprite = sprite;
            try
            {
                for (float passed = 0; passed < seconds; passed += Host.FrameLength)
                {
                    _before = (before, passed / seconds);
                    Redraw();
                    await Wait.Frame;
                }
            }
            finally
            {
                _before = null;
                Redraw();
            }
        }
        StartRoutine("fade", Fade(_sprite));
    }

    public void UseNativeSize()
    {
        if (NativeSize is { } size)
            Rect.Size = size;
    }

    protected internal override void Draw(in DrawContext context)
    {
        var box = new SKRect(0, 0, context.Size.X, context.Size.Y);
        var look = _look with { Color = Color };
        if (_before is not var (sprite, part))
        {
            Draw(context, _drawer, _sprite, box, look);
            return;
        }
        // Below an opaque picture the old one isn't faded out, otherwise the background would be visible through both.
        float left = _sprite?.Texture.Image?.AlphaType == SKAlphaType.Opaque ? 1 : 1 - part;
        Draw(context with { Alpha = context.Alpha * left }, _fading ??= new(this), sprite, box, look);
        Draw(context with { Alpha = context.Alpha * part }, _drawer, _sprite, box, look);
    }

    private static void Draw(in DrawContext context, SpriteDrawer drawer, Sprite? sprite, SKRect box, in SpriteLook look)
    {
        if (sprite != null)
            drawer.Draw(context, sprite, box, look);
        else
            SpriteDrawer.DrawPlain(context, box, look);
    }

    private void Change(in SpriteLook look)
    {
        if (_look == look)
            return;
        _look = look;
        Redraw();
    }

    private void TellLayout()
    {
        if (Owner != null)
            Layout.Changed(Owner);
    }
}
