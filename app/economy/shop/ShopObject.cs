using Corvelle.Engine;

namespace Corvelle;

/// <summary>What has a name in the catalogue: the catalogue itself, and everything in it.</summary>
internal abstract class ShopObject
{
    protected const string ID_FIELD = "id";

    public string Id { get; protected set; } = "";

    /// <returns>False when it can't be used; the log says why.</returns>
    public virtual bool DeserializeFromJSONNode(Json node)
    {
        Id = JSONHelper.GetMandatoryStringParam(node, ID_FIELD, out string error);
        return error == "" || Refuse($"Error on field '{ID_FIELD}'; Reason: {error}");
    }

    public virtual Json serializeToJSONNode() => new() { [ID_FIELD] = Id };

    public virtual void Clear() => Id = "";

    /// <returns>False, for who refuses by it.</returns>
    protected bool Refuse(string details)
    {
        Tell(LogLevel.ERROR, details);
        return false;
    }

    protected void Warn(string details) => Tell(LogLevel.WARNING, details);

    private void Tell(LogLevel level, string details) => Log.Add(level, nameof(DeserializeFromJSONNode), details, source: GetType().Name);
}
