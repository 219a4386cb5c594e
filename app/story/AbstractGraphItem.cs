namespace Corvelle;

/// <summary>A universe, or something in it that can be read.</summary>
internal abstract class AbstractGraphItem
{
    /// <summary>Lower-case letters and digits; its folder on the content network has this name, too.</summary>
    public string MachineName { get; init; } = "";

    /// <summary>In the reader's language.</summary>
    public virtual string DisplayName => MachineName;
}
