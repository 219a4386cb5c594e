/*
 * Takes the panels for sharing, rating, achievements and reminders through their use from one page
 * of buttons. Build connects each button to its service, and Play works through them one after
 * another, closing each panel before it goes on. The reminder part runs only under the headless
 * host, because it has to pause that host and move its clock.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The panels that a phone's services would show: sharing a picture, achievements, a rating, and reminders.</summary>
internal sealed class ServicesSample : Sample
{
    private readonly Screenshot _sharing = new();
    private readonly SceneObject _hint = Theme.Text("Not to be shared", Theme.Body, "Hint");

    public override SceneObject Build()
    {
        // The two empty entries come before the hint, so hiding has to get past them to reach it;
        // the first check in Share fails if it doesn't.
        _sharing.ToHide = [null, null, _hint];
        var page = Screens.Page(
            Theme.Button("Share", () => _sharing.Execute("")),
            Theme.Button("Review", DeviceRater.Instance.ShowRaterIfNeeded),
            Theme.Button("Remind", () => VantorRoutineHost.Start(DeviceLocalNotification.LocalScheduleWithAutoCancellingFromPrefs(
                true, "localnotif_sample", 10, "The lamp is full. Shall we read on?", NotificationServices.Channel.APP, true, "Your stories"))),
            MyGPGSBtn.Template(), ConnectGPGSButton.Template());
        page.Children.Add(_hint.At(Theme.Margin, 600, 600, 50));
        page.Components.Add(_sharing);
        page.Components.Add(new NotificationServices());
        return Screens.Root(page, UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(0.5);
        await Share();
        await Tap("Review");
        await Wait.Seconds(0.6);
        await Picture("review");
        await Tap("Close");
        await Wait.Seconds(0.6);
        // The first panel was closed above, so a popup found now could only come from this second
        // request.
        DeviceRater.Instance.ShowRaterIfNeeded();
        Check(Scenes.Find("ReviewPanel popup") == null, "the app asks for a rating only once in each version");

        await Tap("Achievements");
        await Wait.Seconds(0.6);
        await Picture("achievements");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Tap("SignIn");
        // The pattern holds both when the object is missing and when it is inactive, so either way
        // of hiding the list passes.
        Check(!MyGPGS.Instance.IsAuth && Scenes.Find("Achievements") is not { ActiveInTree: true }, "the achievements are hidden after signing out");
        if (Host.Current is HeadlessHost host)
            await Remind(host);
    }

    /// <summary>
    /// Taps twice in a row, so that the second tap arrives while the first screenshot is still
    /// being made. The hint is checked at once, because it is hidden only for that time; the
    /// panel's appearance marks the end of it.
    /// </summary>
    private async Coroutine Share()
    {
        await Tap("Share");
        await Tap("Share");
        Check(!_hint.ActiveInTree, "objects that aren't to be shared are hidden for the screenshot");
        await Wait.Until(static () => Scenes.First<SharePanel>() != null);
        await Wait.Seconds(0.5);
        await Picture("share");
        Check(_hint.ActiveInTree, "the hidden objects are shown again after the screenshot");
        await Tap("CopyText");
        Check(Clipboard.Instance.Text == Screenshot.DefaultSharedText, "the shared text is in the clipboard");
        await Press(Key.Escape);
        await Wait.Seconds(2);
        // Progress of the last achievement serves as the count of shares, with 10 standing for
        // exactly one. An achievement added at the end of the list would make Last() pick a
        // different one.
        Check(GameServices.Instance.Achievements.Last().Progress == 10, "a second tap during the screenshot doesn't share a second one");
    }

    /// <summary>Schedules a reminder and minimises the window until it is due.</summary>
    private async Coroutine Remind(HeadlessHost host)
    {
        // Both taps schedule under the same id, localnotif_sample, which is why one entry is
        // expected below and not two.
        await Tap("Remind");
        await Tap("Remind");
        host.SetPaused(true);
        // Moves the clock by 20, past the 10 given when scheduling, while the host is paused, so
        // the reminder falls due before the app resumes.
        host.Clock.Advance(20);
        host.SetPaused(false);
        await Wait.Seconds(0.4);
        await Picture("reminder");
        Check(Scenes.Find("Notifications")!.Children.Count == 1, "the second reminder replaces the first one");
        await Tap("CloseNotification");
        Check(Scenes.Find("Notifications")!.Children.Count == 0, "a closed notification is removed");
    }
}
