namespace Corvelle;

/// <summary>Switches its object for buttons and toggles.</summary>
internal sealed class UIObjectFunctions : VantorComponent
{
    public void SetActive(bool state) => Owner.Active = state;

    public void SwitchDisplayState() => Owner.Active = !Owner.ActiveInTree;
}
