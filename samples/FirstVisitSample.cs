using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The library as a new reader finds it: nothing to continue, a story to begin with.</summary>
internal sealed class FirstVisitSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(isNewReader: true), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override IEnumerator<Wait> Steps()
    {
        yield return ServedHome.Open();
        yield return Wait.Seconds(1);
        yield return Wait.RealSeconds(0.3);
        yield return Wait.Seconds(1);
        Check(Scenes.Find("history") is not { ActiveInTree: true }, "a list of what was read hides when there is nothing in it");
        yield return Picture("top");
        yield return Tap("Continue");
        yield return Wait.Seconds(0.6);
        Check(UI_Confirm.Instance!.IsShown, "the first story asks before it begins");
        yield return Picture("begin");
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        for (int page = 2; page <= 4; page++)
        {
            yield return Tap("Next");
            yield return Wait.Seconds(1);
            yield return Picture($"slide {page}");
        }
    }
}
