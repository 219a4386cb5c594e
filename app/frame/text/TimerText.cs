using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows a countdown in the label on the same object, and deactivates the parent object at the end.</summary>
internal sealed class TimerText : VantorComponent
{
    internal float secondesAvantFin;

    protected override void OnFrame()
    {
        secondesAvantFin -= Host.FrameLength;
        if (secondesAvantFin <= 0)
            Owner.Parent?.Active = false;
        Owner.Get<Label>()!.Text = ReadableTime.SecondesToReadableTime(secondesAvantFin, addSup: true);
    }
}
