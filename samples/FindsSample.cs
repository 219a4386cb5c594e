using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What comes up between the lines of a story: the heroine's name, a chapter, a gift, a secret door, the end, no energy.</summary>
internal sealed class FindsSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Look.Button("Name", () => AIOAvatarSettings.Instance!.Show()),
            Look.Button("Chapter", () =>
            {
                UI_NewChapter.Instance!.Text = "Chapter 2";
                UI_NewChapter.Instance.Show();
            }),
            Look.Button("Gift", () => VantorRoutineHost.Start(AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(
                CurrencyManager.DeserializeRewardsFromJSON(new Json { ["diam"] = 3 }), displayAdBonusButton: true, null))),
            Look.Button("Open door", () => OpenDoor(isOpen: true)),
            Look.Button("Shut door", () => OpenDoor(isOpen: false)),
            Look.Button("End", () => UI_EndGame.Instance!.Show()),
            Look.Button("No energy", () => UI_OutOfEnergy.Instance!.Show(null))),
        UI_InterfaceBackground.Template(), AIOAvatarSettings.Template(), UI_NewChapter.Template(), RewardDisplayTemplate.Make(),
        SecretSceneTemplate.Make(), UI_EndGame.Template(), UI_OutOfEnergy.Template(), UI_Alert.Template());

    public override IEnumerator<Wait> Steps()
    {
        yield return Tap("Name");
        yield return Wait.Seconds(0.5);
        yield return Tap("ConfirmName");
        yield return Wait.Seconds(0.3);
        yield return Picture("name-missing");
        foreach (string field in new[] { "FirstName", "LastName" })
        {
            yield return Tap(field);
            yield return Type("Ada");
        }
        yield return Tap("ConfirmName");
        Check(!AIOAvatarSettings.Instance!.IsShown, "two names close the page");
        yield return Wait.Seconds(0.5);

        yield return Tap("Gift");
        yield return Wait.Seconds(1.5);
        yield return Picture("gift");
        yield return Wait.For(TapUntilShown(AIORewardDisplay.Instance!._rewardDisplayPage));
        yield return Picture("gift-open");
        yield return Tap("Take");
        yield return Wait.Seconds(3);
        Check(!AIORewardDisplay.Instance!.IsShown, "a gift that is taken is gone");

        yield return Tap("Shut door");
        yield return Wait.Seconds(1);
        yield return Picture("door");
        yield return Wait.For(TapUntilShown(AIOUnlockSecretScene.Instance!._selectionPage));
        yield return Picture("door-shut");
        AIOUnlockSecretScene.Instance.Hide();
        yield return Wait.Seconds(0.5);

        yield return Tap("No energy");
        yield return Wait.Seconds(0.5);
        yield return Picture("no-energy");
        yield return Tap("Later");
        yield return Wait.Seconds(0.5);
        yield return Tap("End");
        yield return Wait.Seconds(0.5);
        yield return Picture("end");
    }

    private static IEnumerator<Wait> TapUntilShown(VantorUI page)
    {
        while (!page.IsShown)
        {
            yield return Tap(Host.Current.ScreenSize / 2);
            yield return Wait.Seconds(0.5);
        }
        yield return Wait.Seconds(0.5);
    }

    private static void OpenDoor(bool isOpen)
    {
        var parameters = new UIParameters();
        parameters.Add("conditionChecked", isOpen);
        AIOUnlockSecretScene.Instance!.Show(parameters);
    }
}
