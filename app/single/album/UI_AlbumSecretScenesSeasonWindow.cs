/*
 * Keeps one button for each secret scene of a season, keyed by the scene's name, and a counter of
 * the won ones. UpdateList passes new data to a known button and leaves the rest to CreateItem,
 * which also connects the button's notifications to the tab. The counter is computed from the
 * buttons, so it's refreshed after they have their data.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The secret scenes of a season, and how many of them were won.</summary>
internal sealed class UI_AlbumSecretScenesSeasonWindow : ItemsWindow<string, UI_ItemSecretSceneButton>
{
    internal readonly Label _unlockScoringLabel = new() { Style = Theme.SectionTitle };

    /// <summary>The label and its key icon.</summary>
    internal readonly SceneObject _score;

    private readonly SceneObject _empty = Theme.Empty("ALBUM_NONE").Arranged(padding: new(0, 0, Theme.Margin, 0));

    private UI_AlbumSecretScenesSeasonWindow() =>
        _score = Theme.Row("Score", Theme.SmallGap, Theme.Image(IconName.Key, 40, Theme.Palette.Accent), Theme.Text(_unlockScoringLabel));

    public static SceneObject Template()
    {
        var window = new UI_AlbumSecretScenesSeasonWindow();
        return window.Build(UI_ItemSecretSceneButton.Template, new Columns(wide: 5, tall: 3) { Ratio = UI_ItemSecretSceneButton.Ratio }, window._empty);
    }

    /// <summary>
    /// Only adds or updates: a scene that is absent from a later list keeps its button and still
    /// counts in the total.
    /// </summary>
    public void UpdateList(IReadOnlyList<SecretScene> secretScenes)
    {
        foreach (var scene in secretScenes)
        {
            if (_itemsDict.TryGetValue(scene.Name, out var known))
                known.Data = scene;
            else
                CreateItem(scene);
        }
        _empty.Active = secretScenes.Count == 0;
        UpdateTexts();
    }

    public UI_ItemSecretSceneButton CreateItem(SecretScene scene)
    {
        var item = Add(scene.Name, scene.Name);
        item.Data = scene;
        // The tab button and its widget must exist by now, or this throws.
        _tabButton!.NotificationWidget!.AddWidgetToListen(item.NotificationWidget);
        return item;
    }

    /// <summary>
    /// With 3 of 12 scenes won this gives "3/12". Each item must have its data, which CreateItem
    /// sets right after Add.
    /// </summary>
    public void UpdateTexts() => _unlockScoringLabel.Text = $"{_itemsDict.Values.Count(static item => item.Data!.Unlocked)}/{_itemsDict.Count}";

    public override void Show()
    {
        base.Show();
        TrackNavigationEvent("Album", "Secret Scene Season", "");
    }

    protected override Coroutine ShowItemsRoutine()
    {
        UpdateTexts();
        return base.ShowItemsRoutine();
    }

    /// <summary>
    /// Passes null if no scene has a notification.
    /// </summary>
    protected override void UpdateNotificationStatus() =>
        SetNews(_itemsDict.Values.FirstOrDefault(static item => item.Data!.NotificationsHandler.GetNotificationsCount() > 0));
}
