/*
 * Plays a reader's first visit: the start page, the sign-in and back, the choice of a story, a
 * branch with one more question, and "Skip" into the library. Play first goes through the visit
 * with its own steps, returns to the start page and replaces the list of steps, so that the next
 * "Begin" leads through the branch. PaintBranch has to run before that, because it provides the
 * pictures for the additional question.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A first visit: the start page, the choice of a story, a choice that leads to another question, and the way into the library.</summary>
internal sealed class WelcomeSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(isNewReader: true, skipsFirstVisit: false), UI_InterfaceBackground.Template(), UI_FirstLaunch.Template(),
            UI_Alert.Template(), UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        // A page that is shown can still be behind the loading screen, so both conditions have to
        // hold before the first tap.
        await Wait.Until(static () => AIOFirstTimeUserExperience.Instance is { IsShown: true } && !LoadingManager.Instance.IsLoading());
        var visit = AIOFirstTimeUserExperience.Instance!;
        await Settle();
        await Picture("start");
        await InAllShapes("start");

        await Tap("Import");
        await Wait.Seconds(0.6);
        await Picture("import");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(visit.IsShown && !UI_FirstLaunch.Instance!.IsShown, "the back key leads from the sign-in to the start page");

        await Tap("Begin");
        await Settle();
        await Picture("choice");
        await InAllShapes("choice");
        await Press(Key.Escape);
        await Settle();

        PaintBranch();
        visit._listItems.Clear();
        // The second id ends in "romance", which is one of the choices of the first step: that
        // answer leads to the additional question.
        visit._listItems.AddRange(
        [
            new(new Json { ["id"] = "step_2", ["choices"] = Json.List("vesper", "romance") }),
            new(new Json { ["id"] = "step_3_romance", ["choices"] = Json.List("lantern", "cometyear") }),
        ]);
        await Tap("Begin");
        await Settle();
        Check(Scenes.Find("romance") is { ActiveInTree: true } && visit.GetNumberOfStep() == 3, "a choice can lead to another question");
        await Tap("romance");
        await Settle();
        await Picture("branch");
        await Press(Key.Escape);
        await Settle();
        await Press(Key.Escape);
        await Settle();
        await Tap("Skip");
        await ServedHome.Open();
        Check(!visit.IsShown && AIOFirstTimeUserExperience.AlreadyLaunched, "\"Skip\" leads to the library, and the first visit isn't shown again");
    }

    /// <summary>Provides the pictures of an additional question, because the demo has none for it.</summary>
    private static void PaintBranch()
    {
        string folder = Path.Join(DataFolder.Instance.Root, "branch", "files", "ftue");
        Directory.CreateDirectory(folder);
        // Existing pictures are copied under the names of the new question. Overwriting lets the
        // copy succeed if the files are already there from an earlier run.
        foreach (var (picture, name) in new[] { ("bg_small/supper", "romance_background.jpg"), ("files/ftue/lantern_foreground", "romance_foreground.webp") })
            File.Copy(Resources.Instance.FileOf(picture, ResourceKind.Picture)!, Path.Join(folder, name), overwrite: true);
        // The root of the branch is added, not the folder with the pictures, so they are found
        // below files/ftue. It is added last, when its files are complete.
        Resources.Instance.AddFolder(Path.Join(DataFolder.Instance.Root, "branch"));
    }
}
