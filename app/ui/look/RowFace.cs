using Corvelle.Engine;

namespace Corvelle;

/// <summary>A wide row of a list that can be pressed: it becomes lighter under the pointer and sinks when it is pressed.</summary>
internal sealed class RowFace(Button button) : ControlFace(button)
{
    private Palette _palette = Theme.Saltlight;
    private bool _isLifted;

    public required SceneObject Face { get; init; }

    public required Picture Ground { get; init; }

    /// <summary>Covers the left edge of the row's picture with a gradient in the colour of the row.</summary>
    public required Graphic Overlay { get; init; }

    /// <param name="isLifted">Highlights the row, for example that of the chapter being read.</param>
    public void SetColors(Palette palette, bool isLifted)
    {
        (_palette, _isLifted) = (palette, isLifted);
        Refresh(0);
    }

    protected override Action<float> Change()
    {
        var (color, rise) = State switch
        {
            ControlState.Pointer or ControlState.Selected => (Color.Lerp(_palette.Lift, _palette.Key, _isLifted ? 0.5f : 0.15f), 4),
            ControlState.Pressed => (Color.Lerp(Rest, Color.Black, 0.14f), -4),
            _ => (Rest, 0),
        };
        var (from, height) = (Ground.Color, Face.Rect.AnchoredPosition.Y);
        return time =>
        {
            Ground.Color = Overlay.Color = Color.Lerp(from, color, time);
            Face.Rect.AnchoredPosition = new(0, float.Lerp(height, rise, time));
        };
    }

    private Color Rest => _isLifted ? _palette.Lift : _palette.Paper;
}
