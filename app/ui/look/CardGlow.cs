using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The glow at the lower edge of a picture card, in the colour of the picture's bright parts.</summary>
internal sealed class CardGlow : Graphic
{
    public const float AtRest = 0.5f;

    /// <summary>How far the glow extends beyond the picture.</summary>
    public const float Room = Height / 2 + Reach;

    private const float Height = 64, Reach = 64;

    /// <summary>Width of the card for which the glow is drawn. Wider cards stretch it, including its soft ends.</summary>
    private const float CoverWidth = 352;

    private readonly SpriteDrawer _drawer;
    private Sprite? _source;

    public CardGlow()
    {
        _drawer = new(this);
        CatchesPointer = false;
    }

    /// <summary>Takes the colour of a picture as soon as it is calculated, and keeps the alpha.</summary>
    /// <param name="picture">Null for no glow.</param>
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
