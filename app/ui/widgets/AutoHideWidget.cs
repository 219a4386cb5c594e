/*
 * Plays _tweenerAuto forward, waits for _timer seconds and plays it in reverse. Show,
 * UI_OnClickToDisplay and a released pointer lead to LaunchAutoHide, which starts this routine;
 * Hide stops it before hiding the widget.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lies over a picture for some seconds after each touch.</summary>
internal class AutoHideWidget : VantorUI, IPointerUp
{
    internal bool _enabled = true;

    /// <summary>Seconds until the widget is hidden.</summary>
    internal float _timer = 5;

    internal TweenUICanvasGroupAlpha? _tweenerAuto;
    private bool _visible = true;

    public bool Visible => _visible;

    public override void Show()
    {
        base.Show();
        LaunchAutoHide();
    }

    public override void Hide()
    {
        StopRoutine(nameof(AutoHide));
        base.Hide();
    }

    public void LaunchAutoHide()
    {
        if (_enabled && Owner.ActiveInTree)
            StartRoutine(nameof(AutoHide), AutoHide());
    }

    public void UI_OnClickToDisplay() => LaunchAutoHide();

    void IPointerUp.OnPointerUp(PointerEvent e) => LaunchAutoHide();

    private async Coroutine AutoHide()
    {
        // Without a tweener _visible is left as it is, which is true from the start.
        if (_tweenerAuto == null)
            return;
        _visible = true;
        _tweenerAuto.PlayForward();
        await Wait.Seconds(_timer);
        _tweenerAuto.PlayReverse();
        // Turns false once the reverse play has been started, without waiting for its end.
        _visible = false;
    }
}
