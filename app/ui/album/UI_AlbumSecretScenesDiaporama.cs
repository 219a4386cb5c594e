using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of secret scenes, one after the other.</summary>
internal sealed class UI_AlbumSecretScenesDiaporama : VantorUI, IOnly<UI_AlbumSecretScenesDiaporama>
{
    public static UI_AlbumSecretScenesDiaporama? Instance => Services.Find<UI_AlbumSecretScenesDiaporama>();

    /// <summary>Shows a picture among all those of its season that were won.</summary>
    public void Open(SecretScene scene) =>
        VantorRoutineHost.Start(ShowDiaporama([.. scene.Chapter.Season.GetAllSecretScenes().Where(static other => other.Unlocked)], scene));

    /// <param name="itemToSnap">The one that is seen first.</param>
    public async Steps ShowDiaporama(List<SecretScene> list, SecretScene itemToSnap)
    {
        Parameters.Add("list", list);
        Parameters.Add("item", itemToSnap);
        Show();
        return;
    }
}
