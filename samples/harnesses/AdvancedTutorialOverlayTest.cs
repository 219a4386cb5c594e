namespace Corvelle.Samples;

/// <summary>Shows a tip, whether the reader has seen it or not.</summary>
internal sealed class AdvancedTutorialOverlayTest : SingleTest
{
    internal string _tutorialKey = "energy";

    public override void LaunchTest() => UI_AdvancedTutorials.Instance?.DisplayTutorial(_tutorialKey);
}
