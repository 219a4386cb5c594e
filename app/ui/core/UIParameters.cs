namespace Corvelle;

/// <summary>The parameters that a screen is shown with. They are compared by reference: each instance stands for one time that the screen is shown.</summary>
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

    /// <returns>The type's default when there is no value for the key, or one of another type.</returns>
    public T? GetData<T>(string key) => _parameters.GetValueOrDefault(key) is T data ? data : default;

    public void SetCustomHideAction(Action? action) => CustomHideAction = action;

    public override string ToString() => _parameters.ToLogConsole(rtl: false);
}
