namespace Corvelle.Engine;

/// <summary>The components that want to hear of frames. They join between frames and leave at once.</summary>
internal sealed class FrameList
{
    private readonly List<Component> _members = [];
    private readonly List<Component> _joining = [];

    public void Add(Component component)
    {
        if (!_joining.Contains(component))
            _joining.Add(component);
    }

    /// <summary>Lets the new ones in and tells first frames. What these create joins in the next frame.</summary>
    public void Begin()
    {
        _members.RemoveAll(static member => member is not { IsRunning: true, IsDestroyed: false, HasFrames: true });
        foreach (var component in _joining)
        {
            if (component is { IsRunning: true, IsDestroyed: false } && !_members.Contains(component))
                _members.Add(component);
        }
        _joining.Clear();
        foreach (var member in _members)
        {
            if (member is { HadFirstFrame: false, IsRunning: true, IsDestroyed: false })
                member.FirstFrame();
        }
    }

    public void Frame()
    {
        foreach (var member in _members)
        {
            if (member is { IsRunning: true, IsDestroyed: false })
                member.Frame();
        }
    }

    public void AfterFrame()
    {
        foreach (var member in _members)
        {
            if (member is { IsRunning: true, IsDestroyed: false })
                member.AfterFrame();
        }
    }
}
