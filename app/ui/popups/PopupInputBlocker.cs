using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Blocks the pointer over a popup while it opens and closes, so that the reader can't answer what she hasn't read yet,
/// and the second click of a double click on "OK" doesn't reach what is behind the popup.
/// </summary>
internal sealed class PopupInputBlocker : Component
{
    private readonly HitArea _area = new();
    private readonly TemporaryCover _cover = new();
    private readonly VantorUI _popup;

    private PopupInputBlocker(VantorUI popup) => _popup = popup;

    /// <summary>The popup has opened completely and can be answered.</summary>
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
