/*
 * Connects a card to its scene and keeps it up to date. Setting Data subscribes to the scene's
 * changes and starts loading the door, and then UpdateUI refreshes texts, picture and hint; later
 * changes of the scene take the same path. Only a won scene has its picture loaded, by a routine
 * that ends early if there is one already.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A secret scene: its picture or, if it wasn't won yet, a closed door. A tap on the door shows how to win the scene.</summary>
internal sealed partial class UI_ItemSecretSceneButton : VantorUI
{
    private SecretScene? _data;

    public SecretScene? Data
    {
        get => _data;
        set
        {
            // Setting the same scene again skips the subscriptions, which would otherwise be
            // doubled, but still refreshes the card.
            if (value != null && value != _data)
            {
                // Has to happen while _data still holds the previous scene.
                _data?.OnStateChange -= OnSecretSceneChangedEvent;
                _notificationWidget.ListenOnlyTo(value.NotificationsHandler);
                value.OnStateChange += OnSecretSceneChangedEvent;
                _doorPicture.Expect(value.GetAsyncDoorSprite);
            }
            _data = value;
            UpdateUI();
        }
    }

    public NotificationWidget NotificationWidget => _notificationWidget;

    public void UpdateUI()
    {
        UpdateTexts();
        UpdateThumbnail();
        UpdateConditionLockStatus();
    }

    public void UpdateTexts()
    {
        if (_data is not { } scene)
            return;
        var (word, number) = (i18n.Translate("CHAPTER"), $"{scene.Chapter.RelativeSeasonId}");
        _chapterIdLabel.Text = scene.Unlocked ? $"{word} {number}" : "";
        (_doorWordLabel.Text, _doorNumberLabel.Text) = (word, number);
        _lockedConditionLabel.Text = scene.HowToGetMainText;
    }

    public void UpdateThumbnail()
    {
        if (_data is not { } scene)
            return;
        _won.Active = scene.Unlocked;
        if (scene.Unlocked)
            StartRoutine(nameof(ShowPicture), ShowPicture(scene));
    }

    /// <summary>Hides the hint, which is only shown after a tap.</summary>
    public void UpdateConditionLockStatus() => _lockedConditionUI.Hide();

    public void Click()
    {
        if (_data is not { } scene)
            return;
        // Runs for locked scenes too, before the tap is handled.
        scene.Play();
        if (scene.Unlocked)
            UI_AlbumSecretScenes.Diaporama?.Open(scene);
        else if (_lockedConditionUI.IsShown)
            _lockedConditionUI.Hide();
        else
            _lockedConditionUI.Show();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Reads _data at the time of destruction, so it unsubscribes from the scene shown last,
        // not from the first one.
        WhenDestroyed(() => _data?.OnStateChange -= OnSecretSceneChangedEvent);
    }

    protected override void OnLocalizeEventHandler() => UpdateTexts();

    /// <summary>
    /// UpdateUI also hides the hint, so a change of the scene closes a hint that is open.
    /// </summary>
    private void OnSecretSceneChangedEvent(SecretScene scene) => UpdateUI();

    private async Coroutine ShowPicture(SecretScene scene)
    {
        // Without a thumbnail the picture stays transparent and the glow keeps its colour.
        if (_thumbnail.Sprite != null || await scene.GetThumbnail() is not { } sprite)
            return;
        _thumbnail.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        _light.ShineLike(sprite);
    }
}
