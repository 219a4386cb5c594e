/*
 * Checks that each use of the sign-in panel gives exactly one answer. Build subscribes to both
 * events of the linker and notes each in a list; Play cancels once, signs in once and compares the
 * whole list. The panel is then opened again in a portrait window in Russian.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The sign-in panel of the social network: cancelled with Escape, then an account is chosen. Each time there is one answer.</summary>
internal sealed class SignInSample : Sample
{
    private readonly List<string> _answers = [];

    public override SceneObject Build()
    {
        // A missing name is noted as "nobody", so such a sign-in still leaves an entry and spoils
        // the comparison.
        FBLinker.Instance.onLogIn += _ => _answers.Add(FBLinker.Instance.GetUserName() ?? "nobody");
        FBLinker.Instance.onLogOut += () => _answers.Add("out");
        return Screens.Root(Screens.Page(Theme.Button("Sign in", static () => FBLinker.Instance.LogIn(true))), UI_InterfaceBackground.Template(),
            UI_Alert.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Until(static () => FBLinker.Instance._initCompleted);
        // Drops whatever start-up has raised, so that only answers to the taps count.
        _answers.Clear();
        await Tap("Sign in");
        await Wait.Seconds(0.6);
        await Picture("panel");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Tap("Sign in");
        await Wait.Seconds(0.6);
        await Tap("Ada Brook");
        await Wait.Seconds(0.6);
        // Comparing the joined list also tests order and number: a repeated event would give "out
        // out Ada Brook".
        Check(string.Join(' ', _answers) == "out Ada Brook",
            $"Escape raises one sign-out event, and choosing an account one sign-in event, not {string.Join(' ', _answers)}");

        Host.Current.SetScreenSize(720, 1280);
        await Wait.Frame;
        i18n.GetInstance().ChangeLanguage("RU");
        await Tap("Sign in");
        await Wait.Seconds(0.8);
        await Picture("tall-russian");
        Check(Scenes.Find("Ada Brook") != null, "the accounts can also be chosen in a portrait window");
        await Press(Key.Escape);
    }
}
