using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The icons, numbered by their place on the icon sheet.</summary>
internal enum IconName
{
    Diamond, Play, Timer, Story, DailyEnergy, FreeReading, Premium, Back, Unlock, Skip, Energy, Diamonds, Ad,
    Shop, Library, Collection, Events, Rewards, Lamp, Key, SoundOn, SoundOff, VibrationOn, VibrationOff,
    Locked = 26, Open, Reading, Done, DoneWithAll, Menu, Close, Down, Right,
    Account = 39, Options, Help, News, Heart, Shield, Cup, Pause, Note, Share, Turn, Copy, Bin, Globe, Leave, Pen, Device,
}

/// <summary>An icon in the middle of its rectangle. Its colour tints it.</summary>
internal sealed class Icon : Graphic, IContentSize
{
    private IconName _name;
    private float _size = 40;

    public Icon() => CatchesPointer = false;

    public IconName Name
    {
        get => _name;
        set
        {
            _name = value;
            Redraw();
        }
    }

    public float Size
    {
        get => _size;
        set
        {
            _size = value;
            Redraw();
            if (Owner != null)
                Layout.Changed(Owner);
        }
    }

    /// <summary>The icon may be larger than its rectangle.</summary>
    protected override float Bleed => Math.Max(0, (Size - Math.Min(Rect.Width, Rect.Height)) / 2);

    float IContentSize.PreferredWidth => Size;

    float IContentSize.PreferredHeight(float width) => Size;

    /// <summary>An icon as a sprite, for pictures that switch between several sprites.</summary>
    public static Sprite Sprite(IconName name, Color color) => Shapes.Drawing(("icon", name, color), 48, 48, (canvas, box) =>
        Fonts.Instance.Icons?.Draw(canvas, (int)name, box, color));

    protected override void Draw(in DrawContext context)
    {
        float left = (context.Size.X - Size) / 2, top = (context.Size.Y - Size) / 2;
        Fonts.Instance.Icons?.Draw(context.Canvas, (int)_name, SKRect.Create(left, top, Size, Size), Color.WithAlpha(Color.A * context.Alpha));
    }
}
