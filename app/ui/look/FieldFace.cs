/*
 * Styles a text field by whether it is selected, under the pointer, off or refused. Change sets
 * the line, alpha, outline sprite and label colour at once, and returns a step that blends the
 * ground and outline colours.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class FieldFace(TextField field, Palette palette) : ControlFace(field)
{
    private bool _isRefused;

    public required Picture Ground { get; init; }

    public required Picture Edge { get; init; }

    public required SceneObject Line { get; init; }

    public required CanvasGroup Group { get; init; }

    /// <summary>Marks the input as invalid. The page shows the reason beside the field.</summary>
    public bool IsRefused
    {
        get => _isRefused;
        set
        {
            _isRefused = value;
            Refresh();
        }
    }

    protected override Action<float> Change()
    {
        bool isTyping = field.IsSelected;
        Line.Active = isTyping && !_isRefused;
        Group.Alpha = IsOff ? 0.4f : 1;
        Edge.Sprite = Shapes.Edge(Theme.FieldCorner, _isRefused ? 3 : 2);
        field.Label.Color = _isRefused ? Color.Lerp(Theme.WarningColor, Color.White, 0.35f) : Theme.Ink;
        // Read before the motion starts, so that a change in mid-blend goes on from the colours on
        // screen instead of jumping.
        var (ground, edge) = (Ground.Color, Edge.Color);
        var toGround = isTyping || _isRefused || State == ControlState.Pointer ? palette.Paper : palette.Field;
        // Refusal comes first, so a refused field keeps its warning outline even while typing.
        var toEdge = _isRefused
            ? Theme.WarningColor
            : isTyping ? Color.White.WithAlpha(0) : Color.White.WithAlpha(State == ControlState.Pointer ? 0.24f : 0.12f);
        return time =>
        {
            Ground.Color = Color.Lerp(ground, toGround, time);
            Edge.Color = Color.Lerp(edge, toEdge, time);
        };
    }
}
