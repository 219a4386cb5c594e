using Corvelle.Engine;

namespace Corvelle;

/// <summary>Counts the label beside it down, and takes what stands around it away at the end.</summary>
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
