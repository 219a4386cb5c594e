/*
 * Blends the words of a tab from their present colour to one chosen by whether it is off, chosen
 * or touched.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class TabFace(Button button) : ControlFace(button)
{
    private bool _isChosen;

    public required IReadOnlyList<Graphic> Words { get; init; }

    public bool IsChosen
    {
        get => _isChosen;
        set
        {
            _isChosen = value;
            Refresh();
        }
    }

    protected override Action<float> Change()
    {
        // The first word's colour stands for all of them, so Words must not be empty.
        var from = Words[0].Color;
        var to = IsOff ? Theme.OffTab : _isChosen || State != ControlState.Normal ? Theme.Ink : Theme.HintColor;
        return time =>
        {
            foreach (var graphic in Words)
                graphic.Color = Color.Lerp(from, to, time);
        };
    }
}
