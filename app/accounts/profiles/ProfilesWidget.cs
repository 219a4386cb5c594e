/*
 * Shows where the current save is kept, by icons and the initials of its name, and how many saves
 * there are. Changes of the save list, a change of the active save and the first frame all lead to
 * ManualUpdate, which reads the current save and starts Display; Display sets title, icons and
 * initials at the end of the frame. Visibility is independent of this and follows only the consent
 * state, read at creation and again at each consent event.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Button that shows where the current save is stored, and opens the list of all saves. Hidden until the reader has decided about tracking.</summary>
internal sealed class ProfilesWidget : VantorUI
{
    private const float Width = 360, ButtonSize = 80;

    internal readonly Label _titleLabel = new();
    internal readonly Label _playerProfileNameLabel = new() { Style = Theme.ButtonWords with { Font = Theme.Bold, MaxSize = 28 } };
    internal readonly SceneObject _offlineImg = Theme.Image(IconName.Globe, 36, Theme.HintColor).Sized(40);
    internal readonly SceneObject _deviceImg = Theme.Image(IconName.Device, 36, Theme.Palette.Accent).Sized(40);
    internal readonly SceneObject _facebookImg = Theme.Image(IconName.Account, 36, Theme.Palette.Accent).Sized(40);

    private SavesManager.Profile? _currentProfile;
    private int _profilesCount;

    public static SceneObject Template() => new ProfilesWidget { _deactivateObjectByDefaultOnHide = false }.Build();

    public void UpdateFromConsentStatus()
    {
        if (GDPRService.Instance.ConsentAlreadySet)
            Show();
        else
            Hide();
    }

    public void OnProfilesChangeEventHandler(IReadOnlyDictionary<string, SavesManager.Profile> profiles)
    {
        // Set before the update, because the title that Display builds reads it: 3 saves give
        // "(3)" behind the title, 1 or 0 give no number.
        _profilesCount = profiles.Count;
        ManualUpdate();
    }

    public override void ManualUpdate()
    {
        // Display reads this field only after its wait, so if several updates arrive in one frame,
        // the save that was stored last is shown.
        _currentProfile = SavesManager.Instance.GetCurrentActiveProfile();
        StartRoutine(nameof(Display), Display());
    }

    public void UI_ClickOnWidget() => UI_Settings.Instance?.ShowAccount();

    protected override void OnCreate()
    {
        base.OnCreate();
        GDPRService.Instance.OnNewGDPRSettingsEvent += OnConsent;
        WhenDestroyed(() => GDPRService.Instance.OnNewGDPRSettingsEvent -= OnConsent);
        // The event reports only later decisions; consent that was given earlier has to be read
        // here.
        UpdateFromConsentStatus();
    }

    protected override void OnFirstFrame()
    {
        var saves = SavesManager.Instance;
        saves.onProfilesChange += OnProfilesChangeEventHandler;
        WhenDestroyed(() => saves.onProfilesChange -= OnProfilesChangeEventHandler);
        // Called directly once, because the event reports only changes after the subscription and
        // the count would stay 0 until then.
        OnProfilesChangeEventHandler(saves.GetProfiles());
    }

    protected override void OnCurrentActiveProfileChangeEventHandler() => ManualUpdate();

    /// <summary>
    /// Display calls this too, since the title contains the count and not only translated words.
    /// </summary>
    protected override void OnLocalizeEventHandler() =>
        _titleLabel.Text = i18n.Translate("PROFILE") + (_profilesCount > 1 ? $" <size=25>({_profilesCount})</size>" : "");

    private void OnConsent(bool tracking, bool marketing) => UpdateFromConsentStatus();

    private async Coroutine Display()
    {
        await Wait.EndOfFrame;
        OnLocalizeEventHandler();
        bool isLinked = _currentProfile?.IsLinked() == true;
        _offlineImg.Active = _currentProfile == null;
        _deviceImg.Active = _currentProfile?.IsLocal() == true;
        _facebookImg.Active = _currentProfile?.IsLinkedToFacebook() == true;
        _playerProfileNameLabel.Owner.Active = isLinked;
        // True only if there is a save, so the field can't be null here.
        if (isLinked)
            _playerProfileNameLabel.Text = _currentProfile!.GetNameInitials();
    }

    private SceneObject Build()
    {
        var button = Theme.Button("Saves", UI_ClickOnWidget, words: _titleLabel);
        var face = button.Find("Face")!.Arranged(padding: new(Theme.CardGap, 0));
        // Inserting at 0 to 3 puts the signs, in this order, in front of what the face already
        // contains.
        foreach (var (index, sign) in new[] { _offlineImg, _deviceImg, _facebookImg, Theme.Text(_playerProfileNameLabel, "Initials") }.Index())
            face.Children.Insert(index, sign);
        button.With(
            new CanvasGroup { Alpha = 0, Interactable = false, CatchesPointer = false },
            new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this);
        button.FromPoint(new(1), new(Width, ButtonSize));
        // Beside the menu button. In a portrait window it is further down, because the notice about a maintenance may be displayed there.
        return button.With(new OrientationLayout(isTall => button.Rect.AnchoredPosition =
            isTall ? new(-Theme.MarginTall, -200) : new(-Theme.Margin - ButtonSize - Theme.SmallGap, -Theme.GroupGap)));
    }
}
