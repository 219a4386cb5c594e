namespace Corvelle;

/// <summary>The base of every screen.</summary>
internal class VantorUI : VantorComponent
{
    internal UIParameters? _uiParameters;

    public virtual void Show(UIParameters? parameters)
    {
        _uiParameters = parameters;
        Show();
    }

    public virtual void Show() => Owner.Active = true;

    public virtual void Hide() => Owner.Active = false;
}
