using System.Runtime.CompilerServices;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sections on their way into a page. Another build for the same page ends this one and takes its sections out again.</summary>
internal sealed class SectionBuild
{
    private static readonly PerRun<ConditionalWeakTable<SceneObject, SectionBuild>> _running = new(static () => []);

    private readonly SceneObject _parent;
    private bool _isReplaced;

    private SectionBuild(SceneObject parent) => _parent = parent;

    /// <summary>Nobody waits for it any more.</summary>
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
