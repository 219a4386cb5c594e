/*
 * Builds a settings card with two rows: one shows the ID of the current save and copies it on a
 * click, the other opens the contact screen. Build creates the ID row, and UpdateGameLabels
 * rewrites its title on each Show and whenever the localization handler runs, so Build has to come
 * before both.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page with the player ID that the support team asks for, and a button to contact the team.</summary>
internal sealed class AIOSettingsSupportSubPage : AIOSettingsSubPage
{
    private readonly CopySign _copy = new();
    private AIOSettingsSubPageButton _currentGameProfileSaveID = null!;

    public static SceneObject Template() => new AIOSettingsSupportSubPage
    {
        _id = "support",
        _titleKey = "SETTINGS_SUPPORT",
        _subtitleKey = "SETTINGS_SUPPORT_DESC",
        _icon = IconName.Help,
    }.Build();

    public override void Show()
    {
        UpdateGameLabels();
        base.Show();
    }

    public void UpdateGameLabels()
    {
        var saves = SavesManager.Instance;
        // Without an active profile the title ends in "???" and _currentSaveId is not read.
        // UI_ClickOnGameProfile makes the same check, so the question marks are never copied as an
        // ID.
        string id = saves.GetCurrentActiveProfile() == null ? "???" : saves._currentSaveId;
        _currentGameProfileSaveID._titleLabel.Text = $"{i18n.Translate("SETTINGS_PLAYERID_TITLE")} {id}";
    }

    public void UI_ClickOnGameProfile()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() != null)
            _copy.Copy(SavesManager.Instance._currentSaveId);
    }

    protected override void OnLocalizeEventHandler() => UpdateGameLabels();

    private SceneObject Build()
    {
        _currentGameProfileSaveID = new AIOSettingsSubPageButton { _onClick = UI_ClickOnGameProfile };
        _currentGameProfileSaveID._icon.Name = IconName.Account;
        return Build(this, Card(
            _currentGameProfileSaveID.Build(_copy.Build()),
            AIOSettingsSubPageButton.Template(IconName.Help, "CONTACT_US", Theme.Image(IconName.Right, 36, Theme.HintColor).Sized(40), ContactUs.ShowContact)));
    }
}
