namespace Corvelle;

/// <summary>What a screen is shown with. The bag itself tells one showing from another: two with the same contents are different.</summary>
internal sealed class UIParameters
{
    private readonly Dictionary<string, object?> _parameters = [];

    /// <summary>What going back does instead of hiding the screen.</summary>
    public Action? CustomHideAction { get; private set; }

    public object? this[string key]
    {
        set => _parameters[key] = value;
    }

    public void Add(string key, object? data) => this[key] = data;

    /// <returns>The type's default when nothing of this very type is kept under the key.</returns>
    public T? GetData<T>(string key) => _parameters.GetValueOrDefault(key) is T data ? data : default;

    public void SetCustomHideAction(Action? action) => CustomHideAction = action;

    public override string ToString() => _parameters.ToLogConsole(rtl: false);
}
