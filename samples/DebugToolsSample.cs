/*
 * Opens the window of tools that test builds have, and checks the badge with the frame rate, the
 * list of missing assets and the question before a change of servers. Build turns the test build
 * on and adds the tools to an empty page. Play then goes through the window from the top down and
 * leaves it with Escape.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What test builds have in every scene: the frame rate in the corner, and a window of tools.</summary>
internal sealed class DebugToolsSample : Sample
{
    public override SceneObject Build()
    {
        // Set before the tools are made. Play reads it again later, as a sign that the servers
        // haven't changed.
        ConfigSettings.Settings.testBuild = true;
        return Screens.Root(Screens.Page(), DebugTools.Template(), UI_InterfaceBackground.Template(), UI_Confirm.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(0.2);
        Check(Scenes.Find("FrameRate")!.GetBelow<Label>().First().Text == "59", "the badge shows the frame rate");
        await Tap("OpenDebugMenu");
        await Tap("OpenDebugMenu");
        await Wait.Seconds(0.4);
        await Tap("Missing assets");
        await Picture("menu");
        var recorder = RuntimeMissingAssetsStacktrace.Instance;
        // Both are recorded while the list is open, so the picture shows whether it takes up new
        // entries; the second is long, to test the room for a line.
        recorder.AddMissingAsset("somebody count: 0", MissingAssetType.SPEAKING_CHARACTER);
        recorder.AddMissingAsset("a voice behind the door that was shut count: 0", MissingAssetType.SPEAKING_CHARACTER);
        await Wait.Seconds(1);
        await Picture("missing");
        await Tap("Servers");
        await Wait.Seconds(0.4);
        await Tap("SwitchServers");
        await Wait.Seconds(0.4);
        Check(UI_Confirm.Instance is { IsShown: true }, "the app asks before it changes the servers");
        await Picture("question");
        await Press(Key.Escape);
        await Wait.Seconds(0.4);
        Check(ConfigSettings.Settings.testBuild, "the servers don't change when the question is declined");
        await Press(Key.Escape);
        await Wait.Seconds(0.4);
        await Picture("corner");
    }
}
