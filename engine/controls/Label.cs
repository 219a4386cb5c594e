using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Corvelle.Engine;

/// <summary>A text on the screen, with the tags of <see cref="TextStyle.Tags"/>.</summary>
public sealed class Label : Graphic, IContentSize
{
    private readonly TextBlock _block = new();

    [AllowNull]
    public string Text
    {
        get => _block.Text;
        set => Change(value ?? "", _block.Style);
    }

    /// <summary>The whole look at once, colour included.</summary>
    public TextStyle Style
    {
        get => _block.Style;
        set
        {
            Change(Text, value);
            Color = value.Color;
        }
    }

    public Font Font { get => Style.Font; set => Change(Text, Style with { Font = value }); }

    /// <summary>The size without auto-size.</summary>
    public float Size { get => Style.Size; set => Change(Text, Style with { Size = value }); }

    public bool AutoSize { get => Style.AutoSize; set => Change(Text, Style with { AutoSize = value }); }

    public float MinSize { get => Style.MinSize; set => Change(Text, Style with { MinSize = value }); }

    public float MaxSize { get => Style.MaxSize; set => Change(Text, Style with { MaxSize = value }); }

    public float LineSpacing { get => Style.LineSpacing; set => Change(Text, Style with { LineSpacing = value }); }

    public int Weight { get => Style.Weight; set => Change(Text, Style with { Weight = value }); }

    public FontStyle FontStyle { get => Style.FontStyle; set => Change(Text, Style with { FontStyle = value }); }

    public TextAlignment Alignment { get => Style.Alignment; set => Change(Text, Style with { Alignment = value }); }

    public float PreferredWidth => _block.PreferredWidth;

    protected internal override float Bleed
    {
        get
        {
            TakeBox();
            return _block.Overhang;
        }
    }

    public float PreferredHeight(float width) => _block.PreferredHeight(width);

    /// <summary>The width that the longest line would have in a box of this size.</summary>
    public float WidthIn(float width, float height) => _block.WidthIn(width, height);

    /// <summary>The caret before this character, relative to the upper left corner of the box. Tags don't count as characters.</summary>
    public Caret CaretAt(int index)
    {
        TakeBox();
        return _block.CaretAt(index);
    }

    /// <summary>The index of the caret position nearest to a point of the box, y downwards.</summary>
    public int IndexAt(Vector2 point)
    {
        TakeBox();
        return _block.IndexAt(point.X, point.Y);
    }

    protected internal override void Draw(in DrawContext context)
    {
        _block.SetBox(context.Size.X, context.Size.Y);
        _block.Draw(context.Canvas, Color with { A = Color.A * context.Alpha });
    }

    protected override void OnDestroy() => _block.Dispose();

    private void TakeBox()
    {
        var size = Rect.PlainSize;
        _block.SetBox(size.X, size.Y);
    }

    private void Change(string text, TextStyle style)
    {
        if (text == _block.Text && style == _block.Style)
            return;
        _block.Text = text;
        _block.Style = style;
        Redraw();
        // The typewriter effect changes the text for every letter. Changes that keep the preferred size need no layout pass.
        if (Owner != null && _block.HasOutgrownItsMeasures())
            Layout.Changed(Owner);
    }
}
