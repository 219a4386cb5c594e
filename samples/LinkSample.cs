using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Links that lead to a season, to its bonus stories, to a universe and to the saves; one that leads nowhere changes nothing.</summary>
internal sealed class LinkSample : Sample
{
    public override SceneObject Build() => Screens.Root([.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), AIOLoadingGame.Template(), UI_Alert.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Follow("dest=chap;game=lantern;season=2");
        Check(AIOGameOverview.Instance!.Parameters.GetData<Season>("season") is { SeasonIndex: 2, Game.MachineName: "lantern" }, "the season is open");
        Check(AIOGameOverview.Instance.IsShown && !AIOLibrary.Instance!.IsShown, "over the library");
        await Follow("dest=vy&book=101&season=2&game=vesper");
        Check(AIOGameOverview.Instance.Parameters.GetData<Season>("season")?.ID == 101 && AIOGameOverview.Instance.IsSelectedPage("vly"), "a book wins over all else, and its bonus stories are shown");
        await Picture("bonus stories");
        await Follow("dest=univ;univ=farorbit");
        Check(AIOUniverseOverview.Instance!.IsShown && !AIOGameOverview.Instance.IsShown, "the universe is open");
        await Follow("dest=account");
        Check(AIOSettingsAccountsSubPage.Instance!.IsShown, "the saves are open");
        await Picture("saves");
        Check(!LoadingManager.Instance.IsLoading(), "no cover stays");
    }

    private static async Coroutine Follow(string place)
    {
        DPGotoManager.Instance.DeepLinkReceived($"goto?{place}");
        await Wait.Seconds(4);
    }
}
