/*
 * Shows the saves of the reader as a wide page of the settings. Template builds the page and
 * attaches ProfileRows, which Show feeds with the current profiles before the page appears.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page with the reader's saves.</summary>
internal sealed class AIOSettingsAccountsSubPage : AIOSettingsSubPage, ISingleton<AIOSettingsAccountsSubPage>
{
    private ProfileRows _rows = null!;

    public static AIOSettingsAccountsSubPage? Instance => Services.Find<AIOSettingsAccountsSubPage>();

    public static SceneObject Template()
    {
        var page = new AIOSettingsAccountsSubPage
        {
            _id = "accounts",
            _titleKey = "SETTINGS_ACCOUNTS",
            _subtitleKey = "SETTINGS_ACCOUNTS_DESC",
            _icon = IconName.Account,
            _isWide = true,
        };
        var other = ProfileRows.OtherAccount();
        var built = Build(page, other);
        // Build has to run first, as it puts the card into the column that other.Parent refers to
        // here.
        page._rows = new ProfileRows(other.Parent!, other);
        return built.With(page._rows);
    }

    public void ShowThisPage()
    {
        // _settingsPage is set in the first frame; before that the call does nothing.
        if (_settingsPage == null)
            return;
        _settingsPage.Show();
        // Has to follow Show, which closes the open page and goes back to the main page.
        _settingsPage.ShowPage(this);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Only the light of the picture is used, as there is no room for the picture itself.
        Artwork.Load("desk", picture => _roomLight!.Source = picture);
    }

    public override void Show()
    {
        _rows.OnProfilesChangeEventHandler(SavesManager.Instance.GetProfiles());
        base.Show();
    }
}
