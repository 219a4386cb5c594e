using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The tools of test builds, one tree in each scene: a corner that is always there, and the window behind its button.
/// They are built with the first frame, which a release has switched off by then.
/// </summary>
internal sealed class DebugTools : VantorComponent
{
    public static SceneObject Template() => new SceneObject("DebugTools")
    {
        Components =
        {
            new Canvas { Order = Order.DebugTools, OverridesOrder = true }, new HitTester(), new DeactivateOnRelease { _debugToolsOnly = true }, new DebugTools(),
        },
    }.Filling();

    protected override void OnFirstFrame()
    {
        var window = new DebugWindow();
        var pin = NotificationWidget.Template(16, names: new Notification().Name);
        var missing = new UI_DebugMenuMissingAssetsWindow { _notificationWidget = pin };
        missing._onNewMissingAssetAddedEvent = () =>
        {
            window.Show();
            missing.Select();
        };
        var menu = Look.IconButton("OpenDebugMenu", IconName.Options, window.Show, size: Look.SmallHeight);
        menu.GetBelow<Icon>().First().Owner.Children.Add(pin.Owner);
        pin.Owner.Rect.Anchor = new(1);
        var autobot = new UI_DebugMenuAutobotWindow();
        SceneObject[] corner = [DebugFPSWidget.Template(), menu];
        if (SceneService.GetCurrentSceneType() == SceneType.GAME)
            corner = [.. corner, UI_AutobotWidget.Template()];
        // By the names of the tabs.
        Owner.Children.AddRange([
            window.Build([
                ("Automatic reader", autobot, autobot.Content()),
                ("Missing assets", missing, missing.Content()),
                ("Servers", new UI_SelectionWindow(), DebugEnvironmentSwitcherWidget.Template()),
            ]),
            Corner(corner),
        ]);
    }

    /// <summary>Beside the words of a story, and above the tabs of a tall window.</summary>
    private static SceneObject Corner(params SceneObject[] parts)
    {
        var corner = Look.Row("Corner", Look.Hair, parts);
        corner.Rect.Anchor = corner.Rect.Pivot = default;
        corner.Rect.SizeDelta = new(280, Look.SmallHeight);
        corner.Components.Add(new ReadingPlace(isTall => corner.Rect.AnchoredPosition = new(Look.Tight, isTall ? 200 : Look.Tight)));
        return corner;
    }
}
