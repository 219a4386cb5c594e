using Corvelle.Engine;

namespace Corvelle;

internal enum ButtonKind
{
    Plain,
    /// <summary>The primary action. A screen has only one.</summary>
    Primary,
    /// <summary>Has the main colour of the universe.</summary>
    Main,
    /// <summary>Text without a background.</summary>
    Words,
}

internal sealed class ButtonFace(Button button, ButtonKind kind, Palette palette) : ControlFace(button)
{
    private const float AtRest = 0.45f;

    private Palette _palette = palette;
    private ButtonKind _kind = kind;
    private Shown _now;

    /// <summary>Can be changed for a button that was created as primary: it is plain while another button is the primary action.</summary>
    public ButtonKind Kind
    {
        get => _kind;
        set
        {
            if (_kind == value)
                return;
            _kind = value;
            Refresh(0);
        }
    }

    /// <summary>The colours of the universe that the button's page shows.</summary>
    public Palette Palette
    {
        get => _palette;
        set
        {
            if (_palette == value)
                return;
            _palette = value;
            Shine?.Sprite = Shapes.Lit(value, Corner);
            Refresh(0);
        }
    }

    public required SceneObject Face { get; init; }

    public required Picture Ground { get; init; }

    public OuterEffect? Light { get; init; }

    /// <summary>The background of a primary button again, drawn additively on top of it to brighten the button under the pointer.</summary>
    public Picture? Shine { get; init; }

    public required IReadOnlyList<Graphic> Words { get; init; }

    public required float Corner { get; init; }

    protected override Action<float> Change()
    {
        var (from, to) = (_now, Wanted());
        Ground.Sprite = _kind == ButtonKind.Primary && !IsOff ? Shapes.Lit(_palette, Corner) : Shapes.Round(Corner);
        if (IsOff)
            from = to;                           // no fade: the sprite changes at once, and the primary one's colour would make the new one flash white
        return time => Show(Shown.Between(from, to, time));
    }

    private Shown Wanted()
    {
        if (IsOff)
            return new(0, 0, _kind == ButtonKind.Words ? Color.Clear : Theme.OffGround, Theme.Off);
        var (rise, light) = State switch
        {
            ControlState.Pointer => (4, 2 * AtRest),
            ControlState.Pressed => (-4, 0),
            _ => (0, AtRest),
        };
        return new(rise, _kind == ButtonKind.Primary ? light : 0, GroundColor(), WordsColor());
    }

    private Color WordsColor() => _kind switch
    {
        ButtonKind.Primary => _palette.OnAccent,
        ButtonKind.Main => _palette.OnMain ?? Theme.Ink,
        ButtonKind.Words when State == ControlState.Normal => Theme.SecondaryTextColor,
        _ => _palette.Words ?? Theme.Ink,
    };

    private Color GroundColor() => (_kind, State) switch
    {
        (ButtonKind.Primary, ControlState.Pressed) => Darker(Color.White),
        (ButtonKind.Primary, _) => Color.White,
        (ButtonKind.Main, ControlState.Pointer) => Color.Lerp(_palette.Main, Color.White, 0.12f),
        (ButtonKind.Main, ControlState.Pressed) => Darker(_palette.Main),
        (ButtonKind.Main, _) => _palette.Main,
        (ButtonKind.Words, ControlState.Pointer) => Color.White.WithAlpha(0.06f),
        (ButtonKind.Words, _) => Color.White.WithAlpha(0),
        (_, ControlState.Pointer) => _palette.KeyUnderPointer,
        (_, ControlState.Pressed) => _palette.KeyPressed,
        _ => _palette.Key,
    };

    private void Show(Shown look)
    {
        _now = look;
        Face.Rect.AnchoredPosition = Face.Rect.AnchoredPosition with { Y = look.Rise - Rect.Height * (1 - Face.Rect.Pivot.Y) };
        Ground.Color = look.Ground;
        if (Light != null)
            Light.Color = _palette.Accent.WithAlpha(look.Light);
        if (Shine != null)
            Shine.Color = Color.White.WithAlpha(Math.Max(0, look.Light - AtRest) * 0.25f);
        foreach (var graphic in Words)
            graphic.Color = look.Words;
    }

    private static Color Darker(Color color) => new(color.R * 0.86f, color.G * 0.86f, color.B * 0.86f, color.A);

    private readonly record struct Shown(float Rise, float Light, Color Ground, Color Words)
    {
        public static Shown Between(in Shown from, in Shown to, float time) => new(
            float.Lerp(from.Rise, to.Rise, time), float.Lerp(from.Light, to.Light, time),
            Color.Lerp(from.Ground, to.Ground, time), Color.Lerp(from.Words, to.Words, time));
    }
}
