/*
 * Shows the ID of the active profile and copies it on a tap. Both paths go through
 * InitSavesManager, which fetches the active profile again each time and reports whether there is
 * one.
 */
using System.Diagnostics.CodeAnalysis;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel with the player ID that the support team asks for. A tap copies it.</summary>
internal sealed class AIOInGamePopinSupport : AIOAbstractPage
{
    internal required Label _currentGameProfileSaveID;

    private readonly CopySign _copy = new();
    private SavesManager.Profile? _currentProfile;

    public static SceneObject Template()
    {
        // The row and the panel need each other: the panel takes the row's title label, and the
        // row's click calls the panel. The lambda captures the variable, not its value, so it
        // finds the panel assigned below by the time of a tap.
        AIOInGamePopinSupport popin = null!;
        var row = new AIOSettingsSubPageButton { _onClick = () => popin.UI_ClickOnGameProfile() };
        row._icon.Name = IconName.Account;
        popin = new AIOInGamePopinSupport { _currentGameProfileSaveID = row._titleLabel };
        return PausePanel.Template(popin, PausePanel.Title("SETTINGS_SUPPORT"),
            PausePanel.Row(row.Build(popin._copy.Build())),
            Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("PAUSE_SUPPORT_DESC"));
    }

    public override void Show()
    {
        UpdateGameLabels();
        base.Show();
    }

    public void UpdateGameLabels()
    {
        // Without an active profile the label keeps its former text.
        if (InitSavesManager())
            _currentGameProfileSaveID.Text = $"{i18n.Translate("SETTINGS_PLAYERID_TITLE")} {_currentProfile.Id}";
    }

    /// <returns>Whether there is an active profile.</returns>
    [MemberNotNullWhen(true, nameof(_currentProfile))]
    public bool InitSavesManager() => (_currentProfile = SavesManager.Instance.GetCurrentActiveProfile()) != null;

    public void UI_ClickOnGameProfile()
    {
        // Fetches the profile again, so the copied ID is that of the profile active at the tap.
        if (InitSavesManager())
            _copy.Copy(_currentProfile.Id);
    }

    protected override void OnLocalizeEventHandler() => UpdateGameLabels();
}
