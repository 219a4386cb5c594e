/*
 * Slides the knob of a switch and blends its colours. Change picks a target look from the toggle
 * and its state, and returns a function that blends towards it. Show applies each step and stores
 * it in _now, so an interrupted change continues from what is visible.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class ToggleFace(Toggle toggle, Palette palette) : ControlFace(toggle)
{
    public const float Width = 108, Height = 60;

    private const float Knob = 46, Inset = (Height - Knob) / 2;

    private (float X, float On, Color Track) _now;

    public required Picture Track { get; init; }

    public required SceneObject KnobPlace { get; init; }

    public required Picture KnobGround { get; init; }

    public required Picture KnobLight { get; init; }

    public required OuterEffect Light { get; init; }

    public required CanvasGroup Group { get; init; }

    public static void Place(SceneObject knob) => knob.At(Inset, Inset, Knob, Knob);

    protected override Action<float> Change()
    {
        // The opacity changes at once, unlike the look blended below.
        Group.Alpha = IsOff ? 0.4f : 1;
        bool isOn = toggle.IsOn;
        float near = State == ControlState.Pressed ? 4 : 0;
        var track = isOn ? palette.Accent.WithAlpha(0.36f)
            : State == ControlState.Pointer ? Color.Lerp(palette.KeyUnderPointer, Theme.SecondaryTextColor, 0.2f)
            : palette.KeyUnderPointer;
        // The knob rests at 108 - 7 - 46 = 55 when on and 7 when off; a press moves it 4 inwards,
        // to 51 or 11.
        var (from, to) = (_now, (X: isOn ? Width - Inset - Knob - near : Inset + near, On: isOn ? 1f : 0f, Track: track));
        return time => Show((float.Lerp(from.X, to.X, time), float.Lerp(from.On, to.On, time), Color.Lerp(from.Track, to.Track, time)));
    }

    private void Show((float X, float On, Color Track) look)
    {
        _now = look;
        KnobPlace.Rect.AnchoredPosition = new(look.X, -Inset);
        Track.Color = look.Track;
        // The two knob pictures cross-fade: at On 0.25 their alphas are 0.75 and 0.25.
        KnobGround.Color = Theme.SecondaryTextColor.WithAlpha(1 - look.On);
        KnobLight.Color = Color.White.WithAlpha(look.On);
        Light.Color = palette.Accent.WithAlpha(look.On * 0.45f);
    }
}
