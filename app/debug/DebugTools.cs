using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The tools of test builds: a small bar that is always visible, and the window that its button opens. Each scene has its own.
/// They are built in OnFirstFrame, which isn't called in a release, because <see cref="DeactivateOnRelease"/> has disabled the object.
/// </summary>
internal sealed class DebugTools : VantorComponent
{
    public static SceneObject Template() => new SceneObject("DebugTools")
    {
        Components =
        {
            new Canvas { Order = ZOrder.DebugTools, OverridesOrder = true },
            new HitTester(),
            new DeactivateOnRelease { _debugToolsOnly = true },
            new DebugTools(),
        },
    }.Filling();

    protected override void OnFirstFrame()
    {
        var (window, scenery) = (new DebugWindow(), new UI_DebugMenuSceneryFeaturesExplorer());
        var menu = new UI_DebugMenu { _mainWindow = window, _otherWindows = [scenery] };
        var trigger = menu.Build();
        var pin = NotificationWidget.Template(16, names: new Notification().Name);
        trigger.GetBelow<Icon>().First().Owner.Children.Add(pin.Owner);
        pin.Owner.Rect.Anchor = new(1);
        if (Services.Find<CharactersController>() == null)
        {
            Owner.Children.AddRange([Corner(DebugFPSWidget.Template(), trigger), window.Build(Pages(menu, pin), menu.CloseMainWindow)]);
            return;
        }
        Owner.Children.AddRange([
            Corner(DebugFPSWidget.Template(), trigger, UI_AutobotWidget.Template()),
            window.Build([.. StagePages(scenery), .. Pages(menu, pin)], menu.CloseMainWindow),
            new UI_DebugMenuCharacterExplorer { _debugMenuMainWindow = window }.Build(),
        ]);
    }

    /// <summary>The pages that every scene has, with the names of their tabs.</summary>
    private static (string Name, UI_SelectionWindow Page, SceneObject Content)[] Pages(UI_DebugMenu menu, NotificationWidget pin)
    {
        var settings = new UI_DebugMenuSettingsWindow();
        var missing = new UI_DebugMenuMissingAssetsWindow { _notificationWidget = pin };
        missing._onNewMissingAssetAddedEvent = () =>
        {
            menu.OpenMainWindow();
            missing.Select();
        };
        return
        [
            Files("Backgrounds", MissingAssetType.BACKGROUND), Files("Won pictures", MissingAssetType.SECRET_SCENE), Files("Sounds", MissingAssetType.SOUND),
            ("Settings", settings, settings.Content()),
            ("Missing assets", missing, missing.Content()),
            ("Servers", new UI_SelectionWindow(), DebugEnvironmentSwitcherWidget.Template()),
        ];
    }

    /// <summary>The pages that only the scene of a story has.</summary>
    private static (string Name, UI_SelectionWindow Page, SceneObject Content)[] StagePages(UI_DebugMenuSceneryFeaturesExplorer scenery)
    {
        var status = new UI_DebugMenuCurrentStatusWindow();
        var stage = new UI_SelectionWindow();
        var reader = new UI_DebugMenuAutobotWindow();
        stage.OnShowEvent += _ => scenery.SelectTab();
        return
        [
            ("Score", status, status.Content()), ("Automatic reader", reader, reader.Content()),
            ("Scenery", stage, scenery.Build()), Files("Figures", MissingAssetType.CHARACTER),
        ];
    }

    private static (string Name, UI_SelectionWindow Page, SceneObject Content) Files(string name, MissingAssetType type)
    {
        var page = new UI_DebugMenuAssetsBrowserWindow { _type = type };
        return (name, page, page.Content());
    }

    /// <summary>Builds the small bar in the lower left corner, or in a portrait window at the middle of the upper edge, where nothing else is.</summary>
    private static SceneObject Corner(params SceneObject[] parts)
    {
        var corner = Theme.Row("Corner", Theme.TinyGap, parts);
        corner.Rect.SizeDelta = new(240, Theme.SmallHeight);
        return corner.With(new OrientationLayout(isTall =>
        {
            corner.FromPoint(isTall ? new(0.5f, 1) : default, offset: isTall ? new(0, -36) : new(Theme.SmallGap));
        }));
    }
}
