/*
 * Opens the library with ServedHome set up for a new reader, and looks at the top, the question
 * before the first story and the slides. Escape declines that question, so that the library is
 * still open for the slides.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The library as a new reader finds it: nothing to continue, a story to begin with.</summary>
internal sealed class FirstVisitSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(isNewReader: true), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(),
            AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(1);
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1);
        // Passes if the list doesn't exist as well as if it is inactive.
        Check(Scenes.Find("history") is not { ActiveInTree: true }, "the list of stories that were read is hidden while it is empty");
        await Picture("top");
        await Tap("Continue");
        await Wait.Seconds(0.6);
        Check(UI_Confirm.Instance!.IsShown, "the app asks before it opens the first story");
        await Picture("begin");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // The first slide is already visible, so three taps lead to slides 2, 3 and 4.
        for (int page = 2; page <= 4; page++)
        {
            await Tap("Next");
            await Wait.Seconds(1);
            await Picture($"slide {page}");
        }
    }
}
