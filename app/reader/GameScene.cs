using Corvelle.Engine;

namespace Corvelle;

/// <summary>The objects of the scene in which stories are read: the story player, and the screens over the stage.</summary>
internal static class GameScene
{
    /// <summary>The screens that both apps have, and those of the current one.</summary>
    public static SceneObject[] Screens() =>
    [
        // The order matters: the story player subscribes to an event of Energie.
        Holder(new DialogueController()), Holder(new Energie()), Holder(new HistoireGoogleFU()), Holder(new Joueur()),
        UI_Vignetting.Template(), FGUI_CameraRecord.Template(),
        Interface(),
        .. ConfigSettings.Settings.aioBuild
            ? new[] { AIOMenuBar.Template(), SecretSceneTemplate.Make(), BonusStoryTemplate.Make(),
                AIOInGameMiniShopPage.Template(), AIOChallengesToastList.Template() }
            : [UI_Menu.OfStory(), UI_SecretSceneSelector.Template(), UI_UnlockedSideStory.Template(), UI_Shop.Template(),
                .. StarterPack(), UI_Chapters.Template(), UI_Album.Template()],
        AIOAvatarSettings.Template(), RewardDisplayTemplate.Make(), UI_NewChapter.Template(), UI_EndGame.Template(), UI_UnlockedImage.Template(),
        UI_AlbumSecretScenesDiaporama.Template(), UI_ZoomImage.Template(), UI_OutOfEnergy.Template(),
        UI_ItemPurchased.Template(), UI_EnergyPurchased.Template(), UI_PopupTranslations.Template(),
    ];

    /// <summary>The parts that are always shown over the stage.</summary>
    public static SceneObject Interface() =>
        UI_InGameUI.Template(StageEdge.Template(), StageSides.Template(), UI_Dialogue.Template(), UI_Loader.Template(), MenuButton(), EnergyCounter());

    private static SceneObject Holder(Component component) => new(component.GetType().Name) { Components = { component } };

    /// <summary>The button of the starter pack, and its offer.</summary>
    private static SceneObject[] StarterPack()
    {
        var offer = UI_Earlybird.Template(out var button);
        button.Components.Add(new OrientationLayout(isTall => button.At(isTall ? 160 : 152, 40, 80, 80)));
        return [button, offer];
    }

    private static SceneObject MenuButton()
    {
        var button = ConfigSettings.Settings.aioBuild ? AIOMenuButton.Template() : UI_MenuButton.Template();
        return button.With(new OrientationLayout(isTall => button.At(isTall ? 56 : 48, 40, 80, 80)));
    }

    private static SceneObject EnergyCounter()
    {
        var place = new SceneObject("EnergyPlace")
        {
            Components = { new LayoutGroup { Spacing = Theme.SmallGap, Alignment = new(1, 0.5f), Heights = ChildSize.Fit } },
            Children =
            {
                DailyEnergyReadingBuffWidget.Template(),
                FreeReadingBuffWidget.Template(),
                PremiumReadingBuffWidget.Template(),
                HUDEnergyWidget.Template(),
            },
        };
        return place.With(new OrientationLayout(isTall =>
        {
            place.FromPoint(new(1), new(560, 80), new(isTall ? -56 : -48, -40));
        }));
    }
}
