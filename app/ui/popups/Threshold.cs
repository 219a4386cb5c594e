using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Lies over a popup while it comes and goes. Nobody answers what she can't have read,
/// and the second click on "OK" doesn't reach what lies behind.
/// </summary>
internal sealed class Threshold : Component
{
    private readonly HitArea _area = new();
    private readonly Veil _veil = new();
    private readonly VantorUI _popup;

    private Threshold(VantorUI popup) => _popup = popup;

    /// <summary>The popup stands there and can be answered.</summary>
    public bool IsOpen { get; private set; }

    public static SceneObject Template(VantorUI popup)
    {
        var threshold = new Threshold(popup);
        return new SceneObject("Threshold") { Components = { threshold._area, threshold._veil, new Tappable(null), threshold } }.Filling();
    }

    protected override void OnCreate()
    {
        _area.Enabled = false;
        _popup.OnShowEvent += Cross;
        _popup.OnHideEvent += Cross;
    }

    private void Cross(VantorUI _) => StartRoutine(nameof(Pass), Pass());

    private async Steps Pass()
    {
        IsOpen = false;
        _area.Enabled = true;
        _veil.Enabled = _popup.IsShown;
        await Wait.Seconds(Look.ArriveTime);
        _area.Enabled = false;
        IsOpen = _popup.IsShown;
        if (!IsOpen)
            _popup._canvas!.Enabled = false;
    }
}
