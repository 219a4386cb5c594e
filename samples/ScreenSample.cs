/*
 * Shows and hides one screen and counts overlapping loads, and checks what is drawn, who gets the
 * back key and which events are raised. Build makes the screen invisible and wires the buttons to
 * the same _screen and LoadingManager that Play uses directly. The event handlers fill _events,
 * which Play compares once after the screen has come and gone.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A screen that fades in and out, and a loading sign that stays until the last of two loads has ended.</summary>
internal sealed class ScreenSample : Sample
{
    private readonly VantorUI _screen = new() { _registerBackButtonOnShowHide = true };
    private readonly List<string> _events = [];

    public override SceneObject Build()
    {
        _screen.OnShowEvent += _ => _events.Add("show");
        _screen.OnHideEvent += _ => _events.Add("hide");
        var panel = Theme.Panel(Theme.Text("A panel that comes and goes.", Theme.Body)).At(Theme.Margin, 620, 960, 240);
        var screen = new SceneObject("Screen")
        {
            Components =
            {
                new Canvas { Enabled = false },
                new HitTester(),
                new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                _screen,
            },
            Children = { panel },
        }.Filling();
        // The buttons take methods of LoadingManager.Instance directly, so that instance has to
        // exist while Build runs.
        return Screens.Root(
            Screens.Page(
                Theme.Button("Show", _screen.Show, ButtonKind.Primary), Theme.Button("Hide", _screen.Hide),
                Theme.Button("Load", LoadingManager.Instance.StartLoading), Theme.Button("Loaded", LoadingManager.Instance.StopLoading)),
            screen, AIOLoading.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(0.5);
        await Picture("loading");
        LoadingManager.Instance.StopLoading();
        await Wait.Seconds(0.3);
        await Tap("Show");
        // Only a few frames have passed since the tap, so the alpha has to lie strictly between 0
        // and 1. A longer wait here would miss the fade.
        await Wait.Frame;
        var group = _screen.Owner.Get<CanvasGroup>()!;
        Check(group.Alpha is > 0 and < 1, "a screen fades in");
        await Wait.Seconds(0.5);
        await Picture("shown");
        await Tap("Show");
        Check(NavigationService.Instance.CurrentUI == _screen, "the screen receives the back key");
        await Tap("Hide");
        await Wait.Frame;
        Check(group.Alpha is > 0 and < 1 && _screen.Owner.Get<Canvas>()!.Enabled, "the screen is still drawn while it fades out");
        await Wait.Seconds(0.7);
        Check(!_screen.Owner.Get<Canvas>()!.Enabled, "the screen isn't drawn after it has faded out");
        // Show was tapped twice and Hide once, yet only two events may be in the list.
        Check(string.Join(' ', _events) == "show hide", "showing a visible screen again raises no second event");

        LoadingManager.Instance.StartLoading();
        LoadingManager.Instance.StartLoading();
        // Two starts and one stop leave one load open. The second that follows gives the sign
        // enough time to close if it wrongly reacted to the first stop.
        LoadingManager.Instance.StopLoading();
        await Wait.Seconds(1);
        Check(AIOLoading.Instance!.IsShown, "the loading screen stays until both loads have ended");
        LoadingManager.Instance.StopLoading();
        await Wait.Seconds(0.5);
        Check(!AIOLoading.Instance!.IsShown, "the loading screen closes when both loads have ended");
        await Picture("loaded");
    }
}
