using Corvelle.Engine;

namespace Corvelle;

/// <summary>The secret scenes of the game, with a tab for each season.</summary>
internal sealed class UI_AlbumSecretScenes : SeasonScreen<UI_AlbumSecretScenesSeasonWindow>, ISingleton<UI_AlbumSecretScenes>
{
    public static UI_AlbumSecretScenes? Instance => Services.Find<UI_AlbumSecretScenes>();

    /// <summary>Whether a season has scenes that were won and not looked at yet.</summary>
    public bool HasNotifications => SeasonPages.Any(static page => page.HasNotifications);

    public static UI_AlbumSecretScenesDiaporama? Diaporama => UI_AlbumSecretScenesDiaporama.Instance;

    public static SceneObject Template()
    {
        var page = new UI_AlbumSecretScenes { _tabWindowTemplate = new(UI_AlbumSecretScenesSeasonWindow.Template) };
        return page.Around("SecretScenes", page._parentWindow);
    }

    /// <summary>Selects the season that is being read, unless the page is open already and the reader only comes back from a picture.</summary>
    public override void Show()
    {
        UpdateUI(setTab: !IsShown);
        TrackNavigationEvent("Album", "Album Secret Scene", "");
        base.Show();
    }

    public override UI_AlbumSecretScenesSeasonWindow CreateSeasonUI(Season season)
    {
        var page = base.CreateSeasonUI(season);
        _head.AddExtra(page, page._score);
        return page;
    }

    protected override void Fill(UI_AlbumSecretScenesSeasonWindow page, Season season) => page.UpdateList(season.GetAllSecretScenes());
}
