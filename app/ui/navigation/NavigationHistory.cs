namespace Corvelle;

/// <summary>One step that can be taken back: a screen as it was shown, or only an action.</summary>
internal sealed class NavigationHistory(VantorUI? page, UIParameters? parameters)
{
    public VantorUI? UI => page;

    public UIParameters? Parameters => parameters;

    /// <summary>The very same bag: another one with the same contents is another showing.</summary>
    public bool IsEqual(VantorUI? otherPage, UIParameters? otherParameters) => page == otherPage && parameters == otherParameters;

    public void Delete()
    {
        if (parameters?.CustomHideAction is { } action)
            action();
        else
            page?.Hide();
    }

    public void Execute() => page?.Return(parameters);

    public override string ToString() => $"{page?.Owner.Name ?? "no page found"} => {parameters?.ToString() ?? "no params"}";
}
