namespace Corvelle;

/// <summary>One thing that the reader hasn't seen yet.</summary>
internal sealed class Notification(string? name = null)
{
    public string Name { get; } = string.IsNullOrEmpty(name) ? "default" : name;
}
