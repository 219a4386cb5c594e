using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens and closes a tooltip. The toggle is on while the tooltip is closed.</summary>
internal sealed class ToggleExtended : Toggle
{
    internal UI_Tooltip.ToolTipInfos _toolTipInfos;

    public void Switch()
    {
        IsOn = !IsOn;
        if (UI_Tooltip.Instance is not { } tooltip)
            return;
        tooltip.SetToolTipInfos(_toolTipInfos);
        tooltip.UIClick_OnToggleChangeState(this);
    }

    protected override void Press() => Switch();
}
