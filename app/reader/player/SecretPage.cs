using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page behind a line ("secret,13,true") where the reader decides about a secret scene.</summary>
internal static class SecretPage
{
    /// <summary>Makes the page ready.</summary>
    /// <returns>False for a line without one.</returns>
    public static bool Prepare(HistoireDBRow row)
    {
        if (row.GetTypeStartingWith("secret") is not { } type)
            return false;
        if (type.Split(',') is not [_, var target, var condition, ..])
        {
            if (ConfigSettings.Settings.testBuild)
                UI_Alert.StaticDisplay(null, $"Une erreur dans la formule est survenue : {Json.List([.. row._TYPES.Select(static entry => (Json)entry)])}\n{row._KEY["PHRASE_".Length..]}");
            return false;
        }
        int step = int.TryParse(target, out int number) ? number : 0;
        bool isEarned = bool.TryParse(condition, out bool flag) && flag;
        if (ConfigSettings.Settings.aioBuild)
        {
            var parameters = new UIParameters
            {
                ["isPurchased"] = row._SECRET_SCENE_BOUGHT,
                ["conditionChecked"] = isEarned,
                ["step"] = step,
                ["chapter"] = Progression.Instance.CurrentChapter,
            };
            AIOUnlockSecretScene.Instance?.SetParameters(parameters);
        }
        else
            UI_SecretSceneSelector.Instance?.Init(step, isEarned, row._SECRET_SCENE_BOUGHT);
        return true;
    }

    public static async Coroutine Show()
    {
        if (!ConfigSettings.Settings.aioBuild)
        {
            UI_SecretSceneSelector.Instance?.Show();
            return;
        }
        if (UI_AdvancedTutorials.Instance is { } tutorials)
            await tutorials.DisplayTutorialINotAlreadySeen("SECRETSCENES", 0);
        AIOUnlockSecretScene.Instance?.Show();
    }
}
