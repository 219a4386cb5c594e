using Corvelle.Engine;

namespace Corvelle;

/// <summary>A part of a page, made from one entry of the page's layout.</summary>
internal class AIOAbstractSection : VantorUI
{
    /// <summary>This section's own parameters, and those of all sections of its type.</summary>
    protected Json _jsonSectionParameters = Json.None;
    protected Json _defaultJsonParameters = Json.None;

    /// <summary>False if there is nothing to show.</summary>
    protected bool _isDisplayable = true;

    /// <summary>The key of the section's parameters: a name, perhaps followed by "$" and an index.</summary>
    protected string? _fullNodeName;
    protected string? _sectionName;
    protected string? _index;

    /// <summary>The section's index in the layout.</summary>
    public int ID { get; set; }

    public bool IsDisplayable => _isDisplayable;

    public virtual void SetJSONSectionParameters(string? fullNodeName, Json json)
    {
        _jsonSectionParameters = json;
        _fullNodeName = _sectionName = fullNodeName;
        if (string.IsNullOrEmpty(fullNodeName))
            return;
        string[] parts = fullNodeName.Split('$');
        _sectionName = parts[0];
        if (parts.Length > 1)
            _index = parts[1];
    }

    /// <summary>Loads the parameters of the section's type. Subclasses call this when they first need them.</summary>
    public virtual void LoadDefaultJsonParameters() { }

    /// <summary>Fills the section. Called when its parameters were set.</summary>
    public virtual void UpdateUI() { }

    public bool GetBoolJsonValueOrDefault(string key, bool defaultValue) => Find(key) is { } found ? found.AsFlag() : defaultValue;

    public float GetFloatJsonValueOrDefault(string key, float defaultValue) => Find(key) is { } found ? found.AsReal() : defaultValue;

    public string GetStringJsonValueOrDefault(string key, string defaultValue) => Find(key) is { } found ? found.AsText() : defaultValue;

    /// <param name="callback">Not called if the library isn't loaded yet.</param>
    public static void GetProgression(Action<Progression>? callback) => Progression.Instance.GetProgressionStatus(callback);

    /// <summary>Returns the section's own parameter, or else the one of its type.</summary>
    private Json? Find(string key) =>
        _jsonSectionParameters[key] is { HasValue: true } own ? own : _defaultJsonParameters[key] is { HasValue: true } common ? common : null;
}
