using System.Runtime.CompilerServices;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The process of building a page's sections over several frames. Another build for the same page cancels it and destroys its sections.</summary>
internal sealed class SectionBuild
{
    private static readonly PerRun<ConditionalWeakTable<SceneObject, SectionBuild>> _running = new(static () => []);

    private readonly SceneObject _parent;
    private bool _isReplaced;

    private SectionBuild(SceneObject parent) => _parent = parent;

    /// <summary>The build was cancelled, or its page doesn't exist any more.</summary>
    public bool IsOver => _isReplaced || !Component.Alive(_parent);

    public List<AIOAbstractSection> Sections { get; } = [];

    public static SectionBuild Begin(SceneObject parent)
    {
        var running = _running.Value;
        if (running.TryGetValue(parent, out var older))
            older.Replace();
        var build = new SectionBuild(parent);
        running.AddOrUpdate(parent, build);
        return build;
    }

    public void Finish() => _running.Value.Remove(_parent);

    private void Replace()
    {
        _isReplaced = true;
        foreach (var section in Sections)
            section.Owner.Destroy();
    }
}
