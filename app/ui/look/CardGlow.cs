using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The light that a picture throws on the page below it. Its colour is the picture's own.</summary>
internal sealed class CardGlow : Graphic
{
    public const float AtRest = 0.5f;

    /// <summary>How far it reaches over the picture.</summary>
    public const float Room = Height / 2 + Reach;

    private const float Height = 64, Reach = 64;

    /// <summary>Wider pictures have longer ends to their light.</summary>
    private const float CoverWidth = 352;

    private readonly SpriteDrawer _drawer;
    private Sprite? _source;

    public CardGlow()
    {
        _drawer = new(this);
        CatchesPointer = false;
    }

    /// <summary>Shines in the picture's colour as soon as that is known, as strongly as before.</summary>
    /// <param name="picture">None: dark until there is one.</param>
    public void ShineLike(Sprite? picture)
    {
        _source = picture;
        if (picture == null)
        {
            Color = Color.Black.WithAlpha(Color.A);
            return;
        }
        PictureLight.Find(picture, color =>
        {
            if (_source == picture)              // else the card shows another one by now
                Color = color.WithAlpha(Color.A);
        });
    }

    protected override float Bleed => Room;

    protected override void Draw(in DrawContext context)
    {
        var glow = Shapes.Glow(new(0.72f * CoverWidth, Height), Height / 2, Reach);
        float width = 1.08f * context.Size.X;
        var box = SKRect.Create((context.Size.X - width) / 2, context.Size.Y - glow.Size.Y / 2, width, glow.Size.Y);
        _drawer.Draw(context, glow, box, new SpriteLook(Color, IsAdditive: true));
    }
}
