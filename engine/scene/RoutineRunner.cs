namespace Corvelle.Engine;

/// <summary>Steps all running routines, in the order of their start.</summary>
internal sealed class RoutineRunner
{
    private readonly List<Routine> _running = [];

    /// <summary>The last stretch of a frame, after layout and drawing.</summary>
    public bool AtEndOfFrame { get; private set; }

    public void Start(Routine routine)
    {
        routine.Advance();
        if (routine.IsRunning)
            _running.Add(routine);
    }

    public void Step(bool atEndOfFrame)
    {
        AtEndOfFrame = atEndOfFrame;
        int count = _running.Count;              // what starts meanwhile has had its first stretch
        for (int i = 0; i < count; i++)
            _running[i].Advance();
        _running.RemoveAll(static routine => !routine.IsRunning);
        AtEndOfFrame = false;
    }
}
