/*
 * Registers builders for the splash and for the four scenes of the two apps. The public Define
 * hands the splash over as it is and sends the others through the private Define, which adds the
 * parts that they share, such as Config, sounds, pop-ups and debug tools. Root then puts all these
 * screens under one canvas. The builders are delegates, so registering them creates no screen yet.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Defines the scenes of the multi-story app and of the single-story app.</summary>
internal static class AppScenes
{
    /// <summary>The single-story app sends requests while a page is visible. Without this delay the loading cover would flicker each time.</summary>
    private const int FramesBeforeCover = 18;

    public static void Define()
    {
        Scenes.Define(Splash.Name, Splash.Build);
        Define(SceneService.AIO_HOME_SCENE_NAME, "UI_AiO", static () =>
        [
            Holder(new Energie()), Holder(new AIO_LoadProgression()), Holder(new SendRegisterDeviceRequest()), .. Menus.Build(),
            UI_AlbumSecretScenesDiaporama.Template(), UI_ZoomImage.Template(), AIOLegalAndPrivacyPage.Template(), AIOPrivacySettingsPage.Template(),
            UI_EnergyDailyRefilled.Template(), UI_ItemPurchased.Template(), UI_EnergyPurchased.Template(), AIOSaveTransferMergePopup.Template(),
            SaveTransferService.Template(), UI_AdvancedTutorials.Template(), UI_FirstLaunch.Template(), UI_Actus.Template(), AIOLoading.Template(),
            AIOLoadingGame.Template(), UI_BlackScreen.Template(),
        ]);
        Define(SceneService.AIO_GAME_SCENE_NAME, "UI", static () =>
        [
            .. GameScene.Screens(), UI_AdvancedTutorials.Template(), UI_TransitionPanel.Template(),
            UI_TransitionScene.Template(), AIOLoadingGame.Template(), UI_BlackScreen.Template(),
        ]);
        // Both single-story scenes pass FramesBeforeCover, whereas the library's scenes call
        // AIOLoadingGame.Template without it and get its default.
        Define(SceneService.STANDALONE_HOME_SCENE_NAME, "UI_accueil", static () =>
        [
            Accueil.Template(), SaveTransferService.Template(), Holder(new SendRegisterDeviceRequest()), UI_FirstLaunch.Template(),
            UI_PopupStoriesIncentive.Template(), UI_SaveTransferStories.Template(), UI_GDPRConsentPopup.Template(), UI_Support.Template(), UI_Actus.Template(),
            AIOLoadingGame.Template(FramesBeforeCover),
        ]);
        Define(SceneService.STANDALONE_GAME_SCENE_NAME, "UI", static () =>
        [
            .. GameScene.Screens(), UI_TransitionPanel.Template(), UI_TransitionScene.Template(), PanelLoader.Template(), UI_Settings.Template(),
            SaveTransferService.Template(), UI_PopupStoriesIncentive.Template(), UI_SaveTransferStories.Template(), UI_GDPRConsentPopup.Template(),
            UI_Support.Template(), UI_MoreApps.Template(), UI_Actus.Template(), AIOLoadingGame.Template(FramesBeforeCover),
        ]);
    }

    /// <summary>The canvas for the screens of a scene, with a container that leaves out the parts covered by a notch.</summary>
    public static SceneObject Root(string name, Color? ground, params SceneObject[] screens)
    {
        var container = new SceneObject("Container")
        {
            Components = { new SafeArea { _isMainSafeArea = true, _simulatedOrientation = ScreenOrientation.Automatic }, new VibrationShake() },
        }.Filling();
        // The screens hang below the container and so follow its safe area, whereas the ground
        // picture sits on the root, outside that limit.
        container.Children.AddRange(screens);
        var root = new SceneObject(name)
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new VantorUIRoot(), new AccessibilityCanvasScalerProcessScript() },
            Children = { container },
        };
        if (ground is { } color)
            root.Components.Add(new Picture { Color = color });
        return root;
    }

    private static void Define(string scene, string root, Func<SceneObject[]> own) => Scenes.Define(scene, () =>
    {
        // Runs with the builder, so a game scene takes the universe that is current then, not the
        // one at registration. It has to come before the list below, which reads
        // Theme.Palette.Background.
        Theme.Palette = HasStage(scene) ? Theme.Of(Progression.Instance.CurrentUniverse?.MachineName) : Theme.Saltlight;
        // A game scene yields two objects, the stage and then a root without a ground; a home
        // scene yields just a root with the palette's background.
        return
        [
            .. HasStage(scene) ? new[] { StageTemplate.Build() } : [],
            Root(root, HasStage(scene) ? null : Theme.Palette.Background,
            [
                Holder(new Config { FreeBuy = scene == SceneService.STANDALONE_GAME_SCENE_NAME }),
                .. own(),
                UISoundManager.Template(), UI_InterfaceBackground.Template(), UI_Tooltip.Template(),
                UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template(),
                UI_InternetCheck.Template(), UI_VersionOutOfDate.Template(), UI_ClearCache.Template(), DebugTools.Template(),
            ]),
        ];
    });

    /// <summary>
    /// Decides the palette, the stage and the ground together. A new game scene that isn't named
    /// here would get Saltlight, no stage and a filled ground.
    /// </summary>
    private static bool HasStage(string scene) => scene is SceneService.AIO_GAME_SCENE_NAME or SceneService.STANDALONE_GAME_SCENE_NAME;

    /// <summary>
    /// GetType gives the runtime type, so Holder(new Energie()) makes an object named "Energie",
    /// not "Component".
    /// </summary>
    private static SceneObject Holder(Component component) => new(component.GetType().Name) { Components = { component } };
}
