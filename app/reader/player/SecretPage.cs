/*
 * Reads the secret scene's step and condition from a line's type and passes them to one of two
 * pages, chosen by aioBuild. Show only opens that page, so Prepare has to fill it first.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page on which the reader decides about a secret scene. It follows lines of a type like "secret,13,true".</summary>
internal static class SecretPage
{
    /// <summary>Fills the page.</summary>
    /// <returns>False if no such page follows the line.</returns>
    public static bool Prepare(HistoireDBRow row)
    {
        if (row.GetTypeStartingWith("secret") is not { } type)
            return false;
        // "secret,13,true" gives target "13" and condition "true". With fewer than three parts, as
        // in "secret,13", no page is prepared.
        if (type.Split(',') is not [_, var target, var condition, ..])
        {
            if (ConfigSettings.Settings.testBuild)
            {
                var types = Json.List([.. row._TYPES.Select(static entry => (Json)entry)]);
                UI_Alert.StaticDisplay(null, $"Une erreur dans la formule est survenue : {types}\n{row._KEY["PHRASE_".Length..]}");
            }
            return false;
        }
        // A target that isn't a whole number becomes step 0, and a condition other than true or
        // false counts as not earned. The page is filled all the same.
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

    /// <summary>
    /// Ends once the page is told to open, without awaiting the reader's decision. Only the
    /// tutorial before it is awaited.
    /// </summary>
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
