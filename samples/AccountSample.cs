/*
 * Shows the sign-in popup and the screen with a save's code, and works them by taps. Build places
 * both under one root with the popups they use; Play then checks the mail link and the back key.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Two screens that no menu opens: the one that explains signing in, and the one with the code of a save.</summary>
internal sealed class AccountSample : Sample
{
    public override SceneObject Build()
    {
        var code = TransfertCompte.Template();
        (code.Rect.Anchor, code.Rect.AnchoredPosition, code.Rect.SizeDelta) = (new(0.5f), new(0, -200), new(960, 480));
        return Screens.Root(Screens.Page(Theme.Button("Sign in", static () => UI_FBConnect.Instance!.Show())), code,
            UI_InterfaceBackground.Template(), UI_FBConnect.Template(), UI_Alert.Template(), UI_Confirm.Template());
    }

    public override async Coroutine Play()
    {
        SavesManager.Instance.SetId("0123456789abcdef0123456789abcdef");
        await Wait.Seconds(0.5);
        await Picture("code");
        string? mail = null;
        // The address is caught here instead of being opened. If the tap launches nothing, mail
        // stays null and the check below fails.
        UrlOpener.Instance.Launch = address => mail = address;
        await Tap("Mail");
        Check(mail?.Contains("0123456789abcdef0123456789abcdef") == true && mail.StartsWith("mailto:?subject="), "the mail contains the save's code");
        await Tap("Join");
        await Wait.Seconds(0.6);
        await Tap("No");
        await Wait.Seconds(0.6);
        await Tap("Sign in");
        await Wait.Seconds(0.6);
        await Picture("sign in");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!UI_FBConnect.Instance!.IsShown, "the back key closes the sign-in popup");
    }
}
