namespace Corvelle.Engine;

/// <summary>Steps all running routines, in the order of their start.</summary>
internal sealed class RoutineRunner
{
    private readonly List<Routine> _running = [];

    /// <summary>True during the last part of a frame, after layout and drawing.</summary>
    public bool AtEndOfFrame { get; private set; }

    /// <summary>Runs a routine up to its first wait. Routines that it starts until then are stepped before it in later frames.</summary>
    public void Start(Routine routine)
    {
        routine.Advance();
        if (routine.IsRunning)
            _running.Add(routine);
    }

    public void Step(bool atEndOfFrame)
    {
        AtEndOfFrame = atEndOfFrame;
        int count = _running.Count;              // routines started in this loop have already run up to their first wait
        for (int i = 0; i < count; i++)
            _running[i].Advance();
        _running.RemoveAll(static routine => !routine.IsRunning);
        AtEndOfFrame = false;
    }
}
