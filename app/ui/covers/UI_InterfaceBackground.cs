/*
 * Keeps one dimming cover below the topmost visible popup. AddCall and RemoveCall only edit the
 * list of screens; the Follow routine, which runs while the component is active, reads that list
 * every 0.1 seconds, sets the order of the canvas and shows or hides the cover. A popup that opens
 * or closes is therefore noticed a moment later.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Dims everything behind the topmost popup, including other popups, for as long as one is open.</summary>
internal sealed class UI_InterfaceBackground : VantorUI, ISingleton<UI_InterfaceBackground>
{
    private const float SecondsBetweenChecks = 0.1f;
    private const int BelowPopup = ZOrder.Popups - ZOrder.DimCover;

    private readonly List<VantorUI> _callers = [];

    public static UI_InterfaceBackground? Instance => Services.Find<UI_InterfaceBackground>();

    /// <summary>No popup is open.</summary>
    public static bool IsClear => Instance is not { } dim || !dim.IsShown && dim.Nearest == null;

    /// <summary>
    /// Null if no screen qualifies, because MaxBy returns null for an empty sequence of references.
    /// </summary>
    private VantorUI? Nearest => _callers.Where(static screen => Alive(screen) && screen.IsShown && screen.Owner.ActiveInTree).MaxBy(OrderOf);

    public static SceneObject Template() => Cover.Build(
        new UI_InterfaceBackground { _deactivateObjectByDefaultOnHide = false }, ZOrder.DimCover, Theme.Dim, isOpen: false);

    public void AddCall(VantorUI screen)
    {
        if (!_callers.Contains(screen))
            _callers.Add(screen);
    }

    public void RemoveCall(VantorUI screen) => _callers.Remove(screen);

    protected override void OnActivate() => StartRoutine(nameof(Follow), Follow());

    protected override void OnDeactivate() => StopRoutine(nameof(Follow));

    private static int OrderOf(VantorUI screen) => screen._canvas?.Order ?? 0;

    private async Coroutine Follow()
    {
        while (true)
        {
            // A popup that was destroyed, or hidden while it was inactive, hasn't called RemoveCall.
            _callers.RemoveAll(static screen => !Alive(screen) || !screen.IsShown);
            if (Nearest is { } nearest)
            {
                // A popup at ZOrder.Popups + 5 puts the cover at ZOrder.DimCover + 5; for a screen
                // below ZOrder.Popups it stays at ZOrder.DimCover.
                _canvas!.Order = Math.Max(ZOrder.DimCover, OrderOf(nearest) - BelowPopup);
                Show();
            }
            else if (IsShown)
                Hide();
            await Wait.Seconds(SecondsBetweenChecks);
        }
    }
}
