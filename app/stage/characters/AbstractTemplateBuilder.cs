using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class for building a tree of objects from data.</summary>
internal abstract class AbstractTemplateBuilder(string name) : IDisposable
{
    protected Action<SceneObject>? _callback;

    public enum BuilderStatus { Idle, Generated, Saved }

    public string Name => name;

    public BuilderStatus Status { get; protected set; }

    /// <summary>Where to save to.</summary>
    public IReadOnlyList<string> DestinationsList { get; private set; } = [];

    /// <param name="callback">Called with the tree before this method returns. Not called if the tree can't be built.</param>
    public virtual void GenerateTemplate(Action<SceneObject>? callback) => _callback = callback;

    public virtual void Save() { }

    public virtual void Dispose() => Status = BuilderStatus.Idle;

    public void SetDestinations(IReadOnlyList<string> list) => DestinationsList = list;
}
