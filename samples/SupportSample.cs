/*
 * Runs the help popup against a game server that is started in the same process and works on the
 * app's own data folder. Play first goes through questions and answers with the keys, then opens
 * one answer for each kind of action and compares the visible buttons, and at last repeats the
 * start in Russian in a tall window. It reads the popup's questions, actions and buttons directly,
 * so it depends on their names and order.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>The help of the single-story app: questions in the reader's language, their answers, and the buttons that an answer offers.</summary>
internal sealed class SupportSample : Sample
{
    public override SceneObject Build()
    {
        ConfigSettings.Settings.aioBuild = false;
        string data = DataFolder.Instance.Root;
        // The server has to run before the app can be given its address. Both get the same data
        // folder, and the server takes its time from HostTime.
        var server = GameServer.Start(new ServerOptions { DataFolder = data, Clock = new HostTime() });
        Services.Set(server);                    // it stops with the host
        App.UseServer(server.Address, data);
        return Screens.Root(new SceneObject("Config") { Components = { new Config() } },
            Screens.Page(Theme.Button("Help", static () => UI_Support.Instance!.Show())),
            UI_Support.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(), AIOLoadingGame.Template());
    }

    public override async Coroutine Play()
    {
        var support = UI_Support.Instance!;
        await Open();
        await Picture("questions");
        Check(support.questions[0].StartsWith("I’m out of energy", StringComparison.Ordinal), "the questions are in English");
        // Up reaches the close button, so the focus was on the first question. Down returns to it,
        // the next Down goes to the second, and Enter then opens questions[1].
        await Press(Key.Up);
        Check(Selection.Current == support._closeBtn, "the Up key reaches the close button above the questions");
        await Press(Key.Down);
        await Picture("keys");
        await Press(Key.Down);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        Check(support._panelReponse.IsShown && support._pagesViewed.SequenceEqual([support.questions[1]]), "Enter opens the answer to the second question");
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        Check(!support._panelReponse.IsShown && Selection.Current == support._supportPopupGrid.Children[1],
            "Enter closes the answer, and its question has the focus");
        // The focus is back on the second question, so Enter opens the same answer again, this
        // time to be closed with Escape.
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(support.IsShown && !support._panelReponse.IsShown, "Escape closes the answer, and not the list of questions");

        foreach (var (action, buttons) in new (string, SceneObject[])[]
        {
            ("email", [support._contactUsBtn]), ("fb", [support._contactUsBtn, support._fbLiaisonBtn]), ("fbonly", [support._fbLiaisonBtn]),
            ("fbpage", [support._fbPageBtn]), ("none", []),
        })
        {
            // Opens the first question that has this action. Each action in the list must occur in
            // support.actions, since IndexOf gives -1 for one that is missing.
            support.OpenReponse(Array.IndexOf(support.actions, action));
            await Wait.Seconds(0.6);
            await Picture(action);
            // The shop button is among the candidates but in none of the expected sets, so it must
            // stay hidden in all five cases. The sets are compared without regard to order.
            var shown = new[] { support._contactUsBtn, support._fbLiaisonBtn, support._fbPageBtn, support._shopBtn }.Where(static button => button.Active);
            Check(shown.ToHashSet().SetEquals(buttons), $"an answer with the action \"{action}\" shows the buttons of this action");
            await Tap("CloseAnswer");
            await Wait.Seconds(0.6);
        }
        await Tap("CloseBtn");
        await Wait.Seconds(0.8);

        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1);
        await Open();
        await Picture("tall");
        // The questions are read from the popup again, and not from a copy made earlier, so this
        // sees the new language.
        Check(support.questions[0].StartsWith("У меня", StringComparison.Ordinal), "the questions change with the language");
        support.OpenReponse(0);
        await Wait.Seconds(0.6);
        await Picture("answer tall");
    }

    /// <summary>
    /// The popup must be closed when this is called, so that the Help button can be tapped. IsShown
    /// may be true before the popup has come to rest, hence the further wait.
    /// </summary>
    private static async Coroutine Open()
    {
        await Tap("Help");
        await Wait.Until(static () => UI_Support.Instance!.IsShown);
        await Wait.Seconds(0.6);
    }
}
