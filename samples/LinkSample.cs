/*
 * Hands links to the app and checks which page each one opens. The links follow one another
 * without a way back in between, so the checks also show that a new page closes the one before.
 * Their order therefore matters: the universe, for example, has to replace the season's page left
 * by the link before it.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Links that open a season, its bonus stories, a universe and the saves.</summary>
internal sealed class LinkSample : Sample
{
    public override SceneObject Build() =>
        Screens.Root([.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), AIOLoadingGame.Template(), UI_Alert.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Follow("dest=chap;game=lantern;season=2");
        Check(AIOGameOverview.Instance!.Parameters.GetData<Season>("season") is { SeasonIndex: 2, Game.MachineName: "lantern" }, "the link opens season 2");
        Check(AIOGameOverview.Instance.IsShown && !AIOLibrary.Instance!.IsShown, "the season's page replaces the library");
        // This link separates its values with & where the first one uses semicolons, so both forms
        // are covered.
        await Follow("dest=vy&book=101&season=2&game=vesper");
        Check(AIOGameOverview.Instance.Parameters.GetData<Season>("season")?.ID == 101 && AIOGameOverview.Instance.IsSelectedPage("vly"),
            "the book takes precedence over season and game, and its bonus stories are shown");
        await Picture("bonus stories");
        await Follow("dest=univ;univ=farorbit");
        Check(AIOUniverseOverview.Instance!.IsShown && !AIOGameOverview.Instance.IsShown, "the link opens the universe, and closes the season's page");
        await Follow("dest=account");
        Check(AIOSettingsAccountsSubPage.Instance!.IsShown, "the link opens the page of the saves");
        await Picture("saves");
        Check(!LoadingManager.Instance.IsLoading(), "the loading screen has closed");
    }

    /// <summary>
    /// Adds the common beginning of the link. The call gives nothing to wait for, so the page has
    /// to be open within these four seconds.
    /// </summary>
    private static async Coroutine Follow(string place)
    {
        DPGotoManager.Instance.DeepLinkReceived($"goto?{place}");
        await Wait.Seconds(4);
    }
}
