using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says where the save that is played is kept, and leads to all of them. It comes when the reader has said what may be counted.</summary>
internal sealed class ProfilesWidget : VantorUI
{
    private const float Width = 360, ButtonSize = 80;

    internal readonly Label _titleLabel = new();
    internal readonly Label _playerProfileNameLabel = new() { Style = Look.ButtonWords with { Font = Look.Bold, MaxSize = 28 } };
    internal readonly SceneObject _offlineImg = Look.Image(IconName.Globe, 36, Look.Quiet).Sized(40);
    internal readonly SceneObject _deviceImg = Look.Image(IconName.Device, 36, Look.Here.Accent).Sized(40);
    internal readonly SceneObject _facebookImg = Look.Image(IconName.Account, 36, Look.Here.Accent).Sized(40);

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
        _profilesCount = profiles.Count;
        ManualUpdate();
    }

    public override void ManualUpdate()
    {
        _currentProfile = SavesManager.Instance.GetCurrentActiveProfile();
        StartRoutine(nameof(Display), Display());
    }

    public void UI_ClickOnWidget() => UI_Settings.Instance?.ShowAccount();

    protected override void OnCreate()
    {
        base.OnCreate();
        GDPRService.Instance.OnNewGDPRSettingsEvent += OnConsent;
        WhenGone(() => GDPRService.Instance.OnNewGDPRSettingsEvent -= OnConsent);
        UpdateFromConsentStatus();
    }

    protected override void OnFirstFrame()
    {
        var saves = SavesManager.Instance;
        saves.onProfilesChange += OnProfilesChangeEventHandler;
        WhenGone(() => saves.onProfilesChange -= OnProfilesChangeEventHandler);
        OnProfilesChangeEventHandler(saves.GetProfiles());
    }

    protected override void OnCurrentActiveProfileChangeEventHandler() => ManualUpdate();

    protected override void OnLocalizeEventHandler() =>
        _titleLabel.Text = i18n.Translate("PROFILE") + (_profilesCount > 1 ? $" <size=25>({_profilesCount})</size>" : "");

    private void OnConsent(bool tracking, bool marketing) => UpdateFromConsentStatus();

    private async Steps Display()
    {
        await Wait.EndOfFrame;
        OnLocalizeEventHandler();
        bool isLinked = _currentProfile?.IsLinked() == true;
        _offlineImg.Active = _currentProfile == null;
        _deviceImg.Active = _currentProfile?.IsLocal() == true;
        _facebookImg.Active = _currentProfile?.IsLinkedToFacebook() == true;
        _playerProfileNameLabel.Owner.Active = isLinked;
        if (isLinked)
            _playerProfileNameLabel.Text = _currentProfile!.GetNameInitials();
    }

    private SceneObject Build()
    {
        var button = Look.Button("Saves", UI_ClickOnWidget, words: _titleLabel);
        var face = button.Find("Face")!.Arranged(padding: new(Look.Between, 0));
        foreach (var (index, sign) in new[] { _offlineImg, _deviceImg, _facebookImg, Look.Words(_playerProfileNameLabel, "Initials") }.Index())
            face.Children.Insert(index, sign);
        button.With(new CanvasGroup { Alpha = 0, Interactable = false, CatchesPointer = false }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, this);
        button.FromPoint(new(1), new(Width, ButtonSize));
        // Beside the menu button; in a tall window a notice may stand there.
        return button.With(new WideOrTall(isTall => button.Rect.AnchoredPosition =
            isTall ? new(-Look.MarginTall, -200) : new(-Look.Margin - ButtonSize - Look.Tight, -Look.Groups)));
    }
}
