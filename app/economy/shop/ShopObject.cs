using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class of the shop's catalogue and its items: something with an id that is read from JSON.</summary>
internal abstract class ShopObject
{
    protected const string ID_FIELD = "id";

    public string Id { get; protected set; } = "";

    /// <returns>False if the JSON is invalid; the reason is logged.</returns>
    public virtual bool DeserializeFromJSONNode(Json node)
    {
        Id = JSONHelper.GetMandatoryStringParam(node, ID_FIELD, out string error);
        return error == "" || Refuse($"Error on field '{ID_FIELD}'; Reason: {error}");
    }

    public virtual Json serializeToJSONNode() => new() { [ID_FIELD] = Id };

    public virtual void Clear() => Id = "";

    /// <returns>Always false, so that the caller can return the result.</returns>
    protected bool Refuse(string details)
    {
        Tell(LogLevel.ERROR, details);
        return false;
    }

    protected void Warn(string details) => Tell(LogLevel.WARNING, details);

    private void Tell(LogLevel level, string details) => Log.Add(level, nameof(DeserializeFromJSONNode), details, source: GetType().Name);
}
