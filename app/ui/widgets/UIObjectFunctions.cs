namespace Corvelle;

/// <summary>Methods for buttons and toggles that activate and deactivate its object.</summary>
internal sealed class UIObjectFunctions : VantorComponent
{
    public void SetActive(bool state) => Owner.Active = state;

    public void SwitchDisplayState() => Owner.Active = !Owner.ActiveInTree;
}
