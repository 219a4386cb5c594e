/*
 * Fills a row from its Profile and handles the clicks on it. Profile has to be set before
 * ManualUpdate, which decides what is visible and then has ShowState, ShowGames and
 * OnLocalizeEventHandler set the look, the games and the texts. Clicks don't alter the row
 * directly: they go to SavesManager, or for a deletion through dialogs whose callbacks act on the
 * save. Covers and the game of the avatar are remembered, so that repeated updates request only
 * new pictures.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row in the list of saves: the save's progress, where it is stored, and buttons to manage it. Clicking the row switches to this save.</summary>
internal sealed partial class UI_ItemProfile : VantorUI
{
    /// <summary>
    /// This key in the save's game infos doesn't count as a game: ShowGames leaves it out, while
    /// the chapter text is read with it.
    /// </summary>
    private const int MainSave = 0;

    /// <summary>
    /// By game ID. A cover stays here when its game is no longer in the save; it is only hidden and
    /// can be shown again.
    /// </summary>
    private readonly Dictionary<int, SceneObject> _covers = [];
    private Game? _shownGame;

    /// <summary>Null in the row that is shown if there is no save.</summary>
    public SavesManager.Profile? Profile { get; set; }

    protected override bool IsPart => true;

    public void Destroy() => Owner.Destroy();

    public override void ManualUpdate()
    {
        bool isActive = Profile?.IsCurrentActive() == true, isLinked = Profile?.IsLinkedToFacebook() == true;
        _noSaveObject.Active = Profile == null;
        _deviceSaveObject.Active = Profile?.IsLocal() == true;
        _facebookSaveObject.Active = isLinked;
        _deleteButton.Active = Profile != null;
        // Offered only where signing in concerns the current state: in the row without a save and
        // in that of the current save.
        _signInFacebookButton.Active = (Profile == null || isActive) && SavesManager.Instance.isFBReadyForLogin();
        _connectedGames.Active = Profile != null && ConfigSettings.Settings.aioBuild;
        ShowState(isActive);
        ShowGames();
        OnLocalizeEventHandler();
        TriggerProcessScripts();
    }

    public void UI_ClickOnContainer()
    {
        if (Profile is { } profile && !profile.IsCurrentActive())
            SavesManager.Instance.SetCurrentActiveProfile(profile.Id);
    }

    public void UI_ClickOnID()
    {
        if (Profile != null)
            _copy.Copy(Profile.Id);
    }

    public void UI_ClickOnDeleteButton()
    {
        // The callbacks below keep this local, so they act on the save that was clicked even if
        // Profile is set to another one before the answer.
        if (Profile is not { } profile)
            return;
        if (!profile.IsLinked())
            // Without an account the save can't be restored, so it is deleted everywhere.
            ConfirmDeletion(profile);
        else
        {
            // The first two answers each lead to a second question, for removal from this device
            // or from the server. The third has no action.
            UI_PopupChoice.Instance?.Display(
                () => Confirm("PROFILE_DELETE_LOCAL_EXPLI", "DISCONNECT", profile.DestroyLocally),
                () => ConfirmDeletion(profile),
                null,
                i18n.Translate("PROFILE_DELETE_EXPLI"), i18n.Translate("PROFILE_DELETE_LOCAL_BUTTON"),
                i18n.Translate("PROFILE_DELETE_SERVER_BUTTON"), i18n.Translate("CANCEL"));
        }
    }

    public void LogToConsole() => Log.Debug(Profile?.ToString() ?? "No profile found");

    protected override void OnLocalizeEventHandler()
    {
        if (Profile is not { } profile)
        {
            _profileNameLabel.Text = i18n.Translate("PROFILE_NO_SAVE");
            _idLabel.Text = "";
            return;
        }
        int game = SavesManager.Profile.GetCurrentGameIDForTokens();
        string name = $"{profile.GetFirstFirstname(game)} {profile.GetFirstLastname(game)}".Trim();
        // Trim removes the line break if there is no name: "" and "Chapter 2" give just "Chapter
        // 2", not an empty first line.
        _profileNameLabel.Text = $"{name}\n{profile.GetChapterString(MainSave)}".Trim();
        _idLabel.Text = $"{i18n.Translate("SETTINGS_PLAYERID_TITLE")} {profile.Id}";
        // Depends on the accounts connected on this device, not on the save of this row.
        bool isSignedIn = SavesManager.Profile.IsAppleConnected() || SavesManager.Profile.IsFacebookConnected();
        _deviceSaveLabel.Text = i18n.Translate(isSignedIn ? "PROFILE_LOCAL_CONNECTED" : "PROFILE_LOCAL_NOT_CONNECTED");
        _facebookSaveLabel.Text = $"{profile.GetFacebookUserName(true)} ({profile.GetFacebookUserEmail(true)})";
    }

    private static void ConfirmDeletion(SavesManager.Profile profile) =>
        Confirm("PROFILE_DELETE_SERVER_EXPLI", "DELETE", profile.DestroyServerSide, safeAnswer: false);

    private static void Confirm(string question, string yes, Action confirmed, bool? safeAnswer = null) =>
        UI_Confirm.Instance?.Display(confirmed.Invoke, null, i18n.Translate(question), i18n.Translate(yes), i18n.Translate("CANCEL"), safeAnswer);

    /// <summary>The games that were begun with this save, and the heroine of the first of them.</summary>
    private void ShowGames()
    {
        var library = Progression.Instance;
        // OfType drops the nulls, so an ID for which the library has no game gets no cover.
        var games = Profile == null ? [] : Profile.GetGamesInfos().Keys.Where(static id => id != MainSave).Select(library.GetGame).OfType<Game>().ToList();
        foreach (var (id, cover) in _covers)
            cover.Active = games.Exists(game => game.ID == id);
        // The loop runs over the list of games and only looks up in _covers, so covers can be
        // added meanwhile. New ones go behind the existing ones.
        foreach (var game in games.Where(game => !_covers.ContainsKey(game.ID)))
            _connectedGames.Children.Add(_covers[game.ID] = Cover(game));
        // A save without games gets the heroine of the library's current game. The comparison
        // avoids loading the same picture at each update.
        if ((games.FirstOrDefault() ?? library.CurrentGame) is { } first && first != _shownGame)
        {
            _shownGame = first;
            _avatar.Expect(show => Artwork.Load(first.MainCharacter.AvatarSpritePath, show));
        }
    }
}
