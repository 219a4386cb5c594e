namespace Corvelle.Engine;

/// <summary>A routine that has been started. Use it to stop the routine, or to see whether it still runs.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator<Wait>> _stack = new();
    private readonly string _source;
    private Wait? _wait;
    private Wait.Moment _since;
    private bool _isStepping;
    private Action? _ended;

    internal Routine(IEnumerator<Wait> routine, string source)
    {
        _stack.Push(routine);
        _source = source;
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Stops the routine and those nested in it; their <c>finally</c> blocks run. If it stops itself, it still runs up to its next wait.</summary>
    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (!_isStepping)
            DisposeAll();
    }

    /// <summary>Resumes the routine if its current wait is over.</summary>
    internal void Advance()
    {
        if (!IsRunning || _isStepping)
            return;
        try
        {
            if (_wait != null && (_wait.IsForEndOfFrame != Host.Current.Routines.AtEndOfFrame || !_wait.IsOver(_since)))
                return;
            _isStepping = true;
            RunToNextWait();
        }
        catch (Exception exception)
        {
            IsRunning = false;
            PlatformLog.Error(_source, exception);
        }
        finally
        {
            _isStepping = false;
            if (!IsRunning)
            {
                DisposeAll();
                _ended?.Invoke();
            }
        }
    }

    private void RunToNextWait()
    {
        while (IsRunning)
        {
            var top = _stack.Peek();
            if (!top.MoveNext())
            {
                _stack.Pop().Dispose();
                IsRunning &= _stack.Count > 0;
            }
            else if (top.Current is Wait.Nested nested)
            {
                _stack.Push(nested.Routine);
            }
            else
            {
                _wait = top.Current;
                _since = Wait.Moment.Now;
                if (IsRunning && _wait.IsOver(_since))
                    continue;
                if (_wait is Wait.Watched { Routine: { } watched })
                    watched._ended += Advance;   // resumes in the same frame in which the watched routine ends
                return;
            }
        }
    }

    private void DisposeAll()
    {
        while (_stack.TryPop(out var routine))
        {
            try
            {
                routine.Dispose();
            }
            catch (Exception exception)
            {
                PlatformLog.Error(_source, exception);
            }
        }
    }
}
