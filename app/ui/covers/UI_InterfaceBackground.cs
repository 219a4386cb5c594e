using Corvelle.Engine;

namespace Corvelle;

/// <summary>Dims everything behind popups for as long as one of them is there.</summary>
internal sealed class UI_InterfaceBackground : VantorUI, IOnly<UI_InterfaceBackground>
{
    private const float SecondsBetweenChecks = 0.1f;

    private readonly List<VantorUI> _callers = [];

    public static UI_InterfaceBackground? Instance => Services.Find<UI_InterfaceBackground>();

    public static SceneObject Template() => Cover.Build(
        new UI_InterfaceBackground { _deactivateObjectByDefaultOnHide = false }, Order.DimCover, Look.Dim, isOpen: false);

    public void AddCall(VantorUI screen)
    {
        if (!_callers.Contains(screen))
            _callers.Add(screen);
    }

    public void RemoveCall(VantorUI screen) => _callers.Remove(screen);

    protected override void OnActivate() => StartRoutine(nameof(Follow), Follow());

    protected override void OnDeactivate() => StopRoutine(nameof(Follow));

    private async Steps Follow()
    {
        while (true)
        {
            // A popup that was destroyed, or hidden while it was switched off, has told nobody.
            _callers.RemoveAll(static screen => !Alive(screen) || !screen.IsShown);
            if (_callers.Exists(static screen => screen.Owner.ActiveInTree))
                Show();
            else if (IsShown)
                Hide();
            await Wait.Seconds(SecondsBetweenChecks);
        }
    }
}
