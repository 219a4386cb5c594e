using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Lies over a popup while it comes and goes. Nobody answers what she can't have read,
/// and the second click on "OK" doesn't reach what lies behind.
/// </summary>
internal sealed class PopupInputBlocker : Component
{
    private readonly HitArea _area = new();
    private readonly TemporaryCover _cover = new();
    private readonly VantorUI _popup;

    private PopupInputBlocker(VantorUI popup) => _popup = popup;

    /// <summary>The popup stands there and can be answered.</summary>
    public bool IsOpen { get; private set; }

    public static SceneObject Template(VantorUI popup)
    {
        var blocker = new PopupInputBlocker(popup);
        return new SceneObject(nameof(PopupInputBlocker)) { Components = { blocker._area, blocker._cover, new Tappable(null), blocker } }.Filling();
    }

    protected override void OnCreate()
    {
        _area.Enabled = false;
        _popup.OnShowEvent += Block;
        _popup.OnHideEvent += Block;
    }

    private void Block(VantorUI _) => StartRoutine(nameof(BlockWhileFading), BlockWhileFading());

    private async Coroutine BlockWhileFading()
    {
        IsOpen = false;
        _area.Enabled = true;
        _cover.Enabled = _popup.IsShown;
        await Wait.Seconds(Theme.ArriveTime);
        _area.Enabled = false;
        IsOpen = _popup.IsShown;
        if (!IsOpen)
            _popup._canvas!.Enabled = false;
    }
}
