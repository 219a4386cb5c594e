using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row that keeps its place in a card: it only gets lighter under the pointer, and darker when it is pressed.</summary>
internal sealed class RowLight(Button button) : ControlFace(button)
{
    /// <summary>Lies over the row's ground.</summary>
    public required Picture Light { get; init; }

    protected override Action<float> Change()
    {
        var from = Light.Color;
        var to = State switch
        {
            ControlState.Pointer => Color.White.WithAlpha(0.05f),
            ControlState.Pressed => Color.Black.WithAlpha(0.14f),
            _ => Color.Clear,
        };
        return time => Light.Color = Color.Lerp(from, to, time);
    }
}
