namespace Corvelle.Engine;

/// <summary>A condition that a routine awaits. If it already holds, the routine continues in the same frame.</summary>
public abstract class Wait
{
    /// <summary>The next frame.</summary>
    public static readonly Wait Frame = new NextFrame();

    /// <summary>The end of this frame, when layout and drawing are done.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    /// <summary>The given number of seconds in frame time, at least one frame.</summary>
    public static Wait Seconds(double seconds) => new FrameSeconds(seconds);

    /// <summary>The given number of seconds by the real clock, at least one frame.</summary>
    public static Wait RealSeconds(double seconds) => new ClockSeconds(seconds);

    /// <summary>Until the condition holds. It is asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new Condition(condition);

    /// <summary>Runs another routine as a part of this one: stopping this one stops both.</summary>
    public static Wait For(IEnumerator<Wait> nested) => new Nested(nested);

    /// <summary>Waits until a routine that runs independently has ended or was stopped.</summary>
    public static Wait For(Routine? other) => new Watched(other);

    public WaitAwaiter GetAwaiter() => new(this);

    /// <summary>True if <see cref="IsOver"/> is checked at the end of a frame; otherwise it is checked before layout and drawing.</summary>
    internal virtual bool IsForEndOfFrame => false;

    /// <param name="since">When the routine began to wait.</param>
    internal abstract bool IsOver(in Moment since);

    internal readonly record struct Moment(long Frame, bool AtEnd, double Time, double Real)
    {
        public static Moment Now => new(Host.Current.FrameNumber, Host.Current.Routines.AtEndOfFrame, Host.Current.Time, Clock.Seconds);
    }

    internal sealed class Nested(IEnumerator<Wait> routine) : Wait
    {
        public IEnumerator<Wait> Routine => routine;

        internal override bool IsOver(in Moment since) => true;
    }

    internal sealed class Watched(Routine? routine) : Wait
    {
        public Routine? Routine => routine;

        internal override bool IsOver(in Moment since) => routine is not { IsRunning: true };
    }

    private sealed class NextFrame : Wait
    {
        internal override bool IsOver(in Moment since) => Host.Current.FrameNumber > since.Frame;
    }

    private sealed class FrameEnd : Wait
    {
        internal override bool IsForEndOfFrame => true;

        internal override bool IsOver(in Moment since) =>
            Host.Current.Routines.AtEndOfFrame && (!since.AtEnd || Host.Current.FrameNumber > since.Frame);
    }

    private sealed class FrameSeconds(double seconds) : Wait
    {
        // Half a frame of tolerance: sums of 1/60 s must not miss their frame by rounding.
        internal override bool IsOver(in Moment since) =>
            Frame.IsOver(since) && Host.Current.Time - since.Time >= seconds - Host.FrameLength / 2;
    }

    private sealed class ClockSeconds(double seconds) : Wait
    {
        internal override bool IsOver(in Moment since) => Frame.IsOver(since) && Clock.Seconds - since.Real >= seconds;
    }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver(in Moment since) => condition();
    }
}
