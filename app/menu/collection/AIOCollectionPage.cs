using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures that the reader has won, on three levels: all universes, the seasons of a universe, and the pictures of a season.</summary>
internal sealed class AIOCollectionPage : AIOCollectionSubPage, ISingleton<AIOCollectionPage>
{
    public const string UniversePage = "universe", SeasonPage = "season";

    internal readonly AIOCollectionPageHeader _header = new();
    internal required AIOCollectionSubPage _mainPage;

    public static AIOCollectionPage? Instance => Services.Find<AIOCollectionPage>();

    public static SceneObject Template()
    {
        var main = AIOCollectionMainPage.Template();
        var page = new AIOCollectionPage { _id = "collection", _mainPage = main.Get<AIOCollectionSubPage>()! };
        return Build(page, "Collection", main, AIOCollectionUniversePage.Template(), AIOCollectionSeasonPage.Template(), page._header.Build());
    }

    /// <summary>Null keeps the parameters of the last time, by which the navigation history recognizes the page.</summary>
    public override void Show(UIParameters? parameters) => base.Show(parameters ?? Parameters);

    public override void Show()
    {
        RestoreNotifications();
        base.Show();
        TrackNavigationEvent("Collection", "Collection Home", "");
        ShowDefaultPage();
    }

    public void ShowDefaultPage()
    {
        if (CloseOpenPage())
            base.Show();
        ShowFirst(_mainPage);
    }

    public override void Hide()
    {
        if (IsShown)
            TrackingSpooler.Instance.TrackIVAd("collection", nameof(AIOCollectionPage));
        _currentPage?.Hide();
        base.Hide();
    }

    public void SetHeaderWithPage(AIOCollectionSubPage page)
    {
        _header.SetSubPage(page);
        TriggerSubPageChanged(page == this ? _mainPage : page);
    }

    /// <summary>Restores the notifications of pictures that the reader hasn't looked at yet. The server's response has unlocked them without one.</summary>
    private static void RestoreNotifications()
    {
        var games = Progression.Instance.GetAllUniverses()?.SelectMany(static universe => universe.GetAllGames()) ?? [];
        foreach (var scene in games.SelectMany(static game => game.GetAllSecretScenes()).Where(static scene => scene.Unlocked))
            scene.SetUnlockState(true, notify: true);
    }
}
