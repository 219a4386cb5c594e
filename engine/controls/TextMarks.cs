using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>What a text field draws behind its text: the selection, the caret, and a line under what is still being composed.</summary>
internal sealed class TextMarks : Graphic
{
    private const float CaretWidth = 3;

    private (Caret Caret, SKRect Selected, SKRect Composed, bool IsOn) _marks;

    public Color SelectionColor { get; set; } = new(1, 1, 1, 0.25f);

    /// <summary>A text that is longer than its box scrolls, and its marks stand outside of the box as well.</summary>
    protected internal override float Bleed
    {
        get
        {
            float right = Math.Max(_marks.Caret.X, Math.Max(_marks.Selected.Right, _marks.Composed.Right));
            float left = Math.Min(_marks.Caret.X, Math.Min(_marks.Selected.Left, _marks.Composed.Left));
            return Math.Max(0, Math.Max(right - Rect.PlainSize.X, -left)) + CaretWidth;
        }
    }

    public void Show(Caret caret, SKRect selected, SKRect composed, bool isOn)
    {
        if (_marks == (caret, selected, composed, isOn))
            return;
        _marks = (caret, selected, composed, isOn);
        Redraw();
    }

    protected internal override void Draw(in DrawContext context)
    {
        if (!_marks.IsOn)
            return;
        using var paint = new SKPaint { ColorF = SelectionColor.WithAlpha(SelectionColor.A * context.Alpha) };
        context.Canvas.DrawRect(_marks.Selected, paint);
        paint.ColorF = Color.WithAlpha(Color.A * context.Alpha);
        context.Canvas.DrawRect(_marks.Composed, paint);
        // Whole pixels, or the caret would be thicker at some places than at others.
        float width = MathF.Max(1, MathF.Round(CaretWidth * context.Scale)) / context.Scale;
        var (x, top, bottom) = _marks.Caret;
        context.Canvas.DrawRect(x, top, width, bottom - top, paint);
    }
}
