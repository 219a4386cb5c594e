using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Fills the window with something found while reading: its picture, and text on a dark area beside it, or below it in portrait.</summary>
internal sealed class Announcement : Component
{
    private const float Ratio = 16 / 9f, PictureTall = 0.66f, SignSize = 88, NameWidth = 1000, TextWidth = 620;

    /// <summary>In landscape, the subject of the picture is at this part of the window's width or farther right, so that the text doesn't cover it.</summary>
    private const float Beside = 0.65f;

    private readonly SceneObject _picture;
    private readonly SceneObject _words;
    private readonly Shade _shade = new() { Deepest = 0.94f };

    /// <summary>Horizontal position of the subject in the picture, as a part of its width.</summary>
    private readonly float _middle;
    private Vector2 _size;

    private Announcement(SceneObject picture, float middle, SceneObject words) => (_picture, _middle, _words) = (picture, middle, words);

    /// <param name="tapped">Called when the reader taps anywhere in the window.</param>
    /// <param name="words">Returns the group with which all lines can be faded together.</param>
    public static SceneObject Template(VantorUI page, Action tapped, SceneObject picture, float middle, out CanvasGroup words, params SceneObject[] lines)
    {
        words = new CanvasGroup();
        var column = Theme.Column("Words", Theme.SmallGap, lines).With(words);
        var announcement = new Announcement(picture, middle, column);
        return new SceneObject("Intro")
        {
            Components =
            {
                new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                new Picture { Color = Theme.Palette.Background }, page, new TapArea(tapped), announcement,
            },
            Children = { picture, new SceneObject("Shade") { Components = { announcement._shade } }, column, PopupInputBlocker.Template(page) },
        }.Filling();
    }

    /// <summary>An icon in front of a glow.</summary>
    public static SceneObject Sign(Icon icon, Picture glow)
    {
        (icon.Size, icon.Color) = (SignSize, Theme.Palette.Accent);
        // Drawn in the accent colour, not in white with a tint, so that the picture can be shown grey.
        glow.Sprite = Shapes.Drawing(("sign", Theme.Palette), 128, 128, static (canvas, box) =>
        {
            var accent = Theme.Palette.Accent;
            using var light = SKShader.CreateRadialGradient(
                new(64, 64), 64, [accent.WithAlpha(0.5f), accent.WithAlpha(0.12f), accent.WithAlpha(0)], [0, 0.5f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = light };
            canvas.DrawRect(box, paint);
        });
        glow.IsAdditive = true;
        glow.CatchesPointer = false;
        var light = new SceneObject("Light") { Components = { glow } };
        light.Rect.SizeDelta = new(2.4f * SignSize);
        return Theme.Row("Sign", 0,
            new SceneObject("Place") { Children = { light, new SceneObject("Icon") { Components = { icon } }.Filling() } }.Sized(SignSize, SignSize));
    }

    /// <summary>The small line above the name, which introduces it.</summary>
    public static SceneObject Kind(Label label) => Line(label, Theme.Note with { Color = Theme.Palette.Accent }, NameWidth, "Kind");

    public static SceneObject Name(Label label) => Line(label, Theme.StoryName with { Size = 132, MaxSize = 132, LineSpacing = 132 }, NameWidth, "Name");

    public static SceneObject Text(Label label) =>
        Line(label, Theme.Question with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) }, TextWidth, "Text");

    protected override void OnAfterFrame()
    {
        if (Rect.Size == _size)
            return;
        _size = Rect.Size;
        bool isTall = _size.Y > _size.X;
        float height = isTall ? PictureTall * _size.Y : Math.Max(_size.Y, _size.X / Ratio * Math.Max(1, Beside / _middle)), width = Ratio * height;
        float left = Math.Clamp((isTall ? 0.5f : Beside) * _size.X - _middle * width, _size.X - width, 0);
        _picture.At(left, isTall ? 0 : (_size.Y - height) / 2, width, height);
        _shade.From = isTall ? FillSide.Bottom : FillSide.Left;
        _shade.Owner.At(0, 0, isTall ? _size.X : 1.12f * _size.X, isTall ? height : _size.Y);
        float side = isTall ? Theme.MarginTall : Theme.Margin;
        _words.Filling(side, side, isTall ? height - Theme.Margin : 0);
        _words.Arranged(alignment: new(0, isTall ? 1 : 0.5f));
    }

    private static SceneObject Line(Label label, TextStyle style, float width, string name)
    {
        label.Style = style;
        return Theme.Text(label, name).Sized(width: width);
    }
}
