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

    private double _pause = Look.ArriveTime;

    private Threshold(VantorUI popup) => _popup = popup;

    /// <summary>The popup stands there and can be answered.</summary>
    public bool IsOpen { get; private set; }

    public static SceneObject Template(VantorUI popup)
    {
        var threshold = new Threshold(popup);
        return new SceneObject("Threshold") { Components = { threshold._area, threshold._veil, new Tappable(threshold.TapOn), threshold } }.Filling();
    }

    /// <summary>For what comes by itself while the reader taps on: it hears her when she has paused for so long.</summary>
    public void AwaitPause(double seconds)
    {
        _pause = seconds;
        Hold();
    }

    protected override void OnCreate()
    {
        _area.Enabled = false;
        _popup.OnShowEvent += Cross;
        _popup.OnHideEvent += Cross;
    }

    private void Cross(VantorUI _) => AwaitPause(Look.ArriveTime);

    private void TapOn()
    {
        if (_pause > Look.ArriveTime)
            Hold();
    }

    private void Hold() => StartRoutine(nameof(Pass), Pass());

    private async Steps Pass()
    {
        IsOpen = false;
        _area.Enabled = true;
        _veil.Enabled = _popup.IsShown;
        await Wait.Seconds(_pause);
        _area.Enabled = false;
        IsOpen = _popup.IsShown;
        if (!IsOpen)
            _popup._canvas!.Enabled = false;
    }
}
