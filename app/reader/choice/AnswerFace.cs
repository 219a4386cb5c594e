/*
 * Animates an answer's height, glow and fill between the states of its button. Change returns a
 * function that blends from the last look to the new one, and Show applies each blend and
 * remembers it in _now.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Raises an answer under the pointer, and fills it from the left while it is pressed.</summary>
internal sealed class AnswerFace(Button button, Palette palette) : ControlFace(button)
{
    private (float Rise, float Light, float Fill) _now;

    public required SceneObject Face { get; init; }

    public required OuterEffect Light { get; init; }

    /// <summary>Overlay that brightens the background.</summary>
    public required Picture Shine { get; init; }

    public required Picture Fill { get; init; }

    /// <summary>
    /// Starts from _now, so a change in mid-animation doesn't jump. From pointer to pressed, half
    /// the time gives rise 0, light 0.75 and fill 0.5.
    /// </summary>
    protected override Action<float> Change()
    {
        var from = _now;
        var to = State switch
        {
            ControlState.Pointer => (Rise: 4f, Light: 1f, Fill: 0f),
            ControlState.Pressed => (-4, 0.5f, 1),
            _ => (0, 0, 0),
        };
        return time => Show((float.Lerp(from.Rise, to.Rise, time), float.Lerp(from.Light, to.Light, time), float.Lerp(from.Fill, to.Fill, time)));
    }

    private void Show((float Rise, float Light, float Fill) look)
    {
        _now = look;
        Face.Rect.AnchoredPosition = new(0, look.Rise);
        Light.Color = palette.Accent.WithAlpha(0.45f * look.Light);
        Shine.Color = palette.KeyUnderPointer.WithAlpha(0.75f * look.Light);
        Fill.Fill = look.Fill;
    }
}
