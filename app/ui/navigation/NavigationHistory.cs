namespace Corvelle;

/// <summary>An entry of the back history: a screen with its parameters, or only an action.</summary>
internal sealed class NavigationHistory(VantorUI? page, UIParameters? parameters)
{
    public VantorUI? UI => page;

    public UIParameters? Parameters => parameters;

    /// <summary>Compares the parameters by reference: a screen that was shown twice with equal parameters has two entries.</summary>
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
