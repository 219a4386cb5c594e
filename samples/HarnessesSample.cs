/*
 * Builds a column of panels, one for each harness, and tries three of them: the expansion file,
 * the extraction of sprites and the preferences. The controls are found by class and member, such
 * as "PrefsTest._listItems" for a field and "PrefsTest.LaunchTest" for an operation, so renaming a
 * member also means changing Play.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Panels for trying out services and contents by hand, with a button for each operation, a field for each setting and the latest log entry.</summary>
internal sealed class HarnessesSample : Sample
{
    public override SceneObject Build()
    {
        // A harness added here gets its panel from HarnessPanel.Build, in this order. MyOBB and
        // TestContentManager have templates of their own and are placed around these panels.
        VantorComponent[] harnesses =
        [
            new ExtractSpriteSheetTest(), new PrefsTest(), new AdsServiceSingleTest(), new TrackingServiceSingleTest(), new GDPRServiceSingleTest(),
            new AdvancedTutorialOverlayTest(),
            new DeeplinkTest(), new SaveTransferTest(), new FindBookTest(), new SetServerGraphTest(), new SetWWWCommonRequestTest(), new GetResourceTest(),
            new ThrowMeAnException(),
        ];
        var column = Theme.Column("Harnesses", Theme.SectionGap,
            [MyOBB.Template().Sized(height: 200), .. harnesses.Select(HarnessPanel.Build), TestContentManager.Template().Sized(height: 300)]);
        column.Get<LayoutGroup>()!.Padding = new(Theme.Margin, Theme.Margin, Theme.GroupGap, Theme.GroupGap);
        return Screens.Root(
            AIOVerticalScrollRect.Template("List", column), SaveTransferService.Template(), UI_AdvancedTutorials.Template(),
            AIOLegalAndPrivacyPage.Template(), AIOPrivacySettingsPage.Template(),
            UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template());
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(0.5);
        await Picture("top");
        var expansion = Scenes.First<MyOBB>()!;
        // Makes the panel behave as on Android; the frame after it lets the button appear before
        // it is tapped.
        expansion.Files.IsAndroid = true;
        await Wait.Frame;
        await Tap("Fetch OBBs");
        Check(expansion is { downloadStarted: true, mainPath: not null }, "on Android, the expansion file can be downloaded");
        await Fill("ExtractSpriteSheetTest._spritesheetNames", "saltlight/mara");
        await Tap("ExtractSpriteSheetTest.LaunchTest");
        string folder = DataFolder.Instance.PathOf("Extracted_Sprites/saltlight/mara");
        // The files are written after the tap has returned. Only this one is waited for, so the
        // one checked next has to exist by then.
        await Wait.Until(() => File.Exists(Path.Join(folder, "hairback.png")));
        Check(File.Exists(Path.Join(folder, "mouth-happy.png")), "each layer of the figure was written to a file");
        // Checking the second pair shows that the list is split at the comma and that the space
        // doesn't end up in the name.
        await Fill("PrefsTest._listItems", "lamp=3, salt=4");
        await Tap("PrefsTest.LaunchTest");
        Check(MyPrefs.GetInt("salt") == 4, "each preference in the list is stored");
    }

    private static async Coroutine Fill(string field, string text)
    {
        // Typing goes to the field that has the focus, so the tap comes first.
        await Tap(field);
        await Type(text);
    }
}
