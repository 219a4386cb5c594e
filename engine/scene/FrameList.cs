namespace Corvelle.Engine;

/// <summary>The components that get frame callbacks. New ones are added by <see cref="Begin"/>; stopped ones are skipped immediately.</summary>
internal sealed class FrameList
{
    private readonly List<Component> _members = [];
    private readonly List<Component> _joining = [];

    public void Add(Component component)
    {
        if (!_joining.Contains(component))
            _joining.Add(component);
    }

    /// <summary>Adds the new components and calls their <c>OnFirstFrame</c>. Components created there are added in the next frame.</summary>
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
