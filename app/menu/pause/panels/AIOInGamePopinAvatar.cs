/*
 * Lets the reader edit a first and a last name and stores them as tokens of the active profile for
 * the open book. Show calls UpdateUI, which fills both fields and remembers what it put there. The
 * button, or submitting the last name, leads to ModifyTokensWithInputFields, which compares the
 * fields with the remembered names, stores real changes and hides the panel.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel in which the reader can change the name of the heroine.</summary>
internal sealed class AIOInGamePopinAvatar : AIOAbstractPage
{
    private const float FaceSize = 260;

    internal readonly TextField _firstNameInput = UI_DialogueSubframeInput.NameField();
    internal readonly TextField _lastNameInput = UI_DialogueSubframeInput.NameField();
    internal readonly Picture _avatarImage = new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    /// <summary>
    /// The names as they were filled in by the last UpdateUI. StoreName compares against them to
    /// tell an edit from an untouched field.
    /// </summary>
    private string _firstNameBake = "", _lastNameBake = "";
    /// <summary>
    /// The book for which the portrait was last requested.
    /// </summary>
    private AbstractBook? _bookBake;

    public static SceneObject Template()
    {
        var popin = new AIOInGamePopinAvatar();
        // Submitting the first name moves on to the last name; submitting that one stores both,
        // like the button.
        popin._firstNameInput.Submitted = _ => Selection.Current = popin._lastNameInput.Owner;
        popin._lastNameInput.Submitted = _ => popin.ModifyTokensWithInputFields();
        var face = new SceneObject("Face") { Components = { popin._avatarImage } }.Sized(FaceSize, FaceSize);
        SceneObject Field(string name, TextField field, string hint)
        {
            var made = Theme.TextField(name, field);
            field.Placeholder.Owner.Localized(hint);
            return made;
        }
        var names = Theme.Column("Names", Theme.CardGap,
            Field("NewFirstName", popin._firstNameInput, "FIRST_NAME"), Field("NewLastName", popin._lastNameInput, "LAST_NAME"),
            Theme.Button("Rename", popin.ModifyTokensWithInputFields, ButtonKind.Primary).Localized("GDPR_BUTTON_OK")).Growing();
        var content = Theme.Row("Content", Theme.GroupGap, face, names).Arranged(widths: ChildSize.Fit);
        return PausePanel.Template(popin, PausePanel.Title("PAUSE_CHANGE_NAME"), content);
    }

    public override void Show()
    {
        UpdateUI();
        base.Show();
        Selection.Current = _firstNameInput.Owner;
    }

    public void UpdateUI()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() is not { } profile)
            return;
        _firstNameBake = profile.GetTypedName(VantorPrefs.PLAYER_FIRSTNAME);
        _lastNameBake = profile.GetTypedName(VantorPrefs.PLAYER_NAME);
        (_firstNameInput.Text, _lastNameInput.Text) = (_firstNameBake, _lastNameBake);
        // The names are read again on each opening, but the portrait is requested again only after
        // the book has changed.
        if (Progression.Instance.CurrentBook == _bookBake)
            return;
        _bookBake = Progression.Instance.CurrentBook;
        AIOAvatarSettings.ShowHeroine(_avatarImage);
    }

    /// <summary>Stores the names and closes the panel. An empty field leaves the old name unchanged.</summary>
    public void ModifyTokensWithInputFields()
    {
        // Without an active profile nothing is stored, yet the panel still closes.
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
        {
            StoreName(profile, VantorPrefs.PLAYER_FIRSTNAME, _firstNameInput, _firstNameBake);
            StoreName(profile, VantorPrefs.PLAYER_NAME, _lastNameInput, _lastNameBake);
        }
        Hide();
    }

    public void FirstNameOnValueChange(string text) => FilterInputFieldEntry(_firstNameInput, text);

    public void LastNameOnValueChange(string text) => FilterInputFieldEntry(_lastNameInput, text);

    protected override void OnCreate()
    {
        base.OnCreate();
        _firstNameInput.Changed = FirstNameOnValueChange;
        _lastNameInput.Changed = LastNameOnValueChange;
    }

    private static void StoreName(SavesManager.Profile profile, string token, TextField field, string before)
    {
        // Spaces at the ends don't count: if the old name is Eve, typing Eve with a space after it
        // stores nothing, and neither does a field of spaces.
        if (field.Text.Trim() is { Length: > 0 } name && name != before)
            profile.SetToken(Progression.Instance.CurrentBook?.BookOfNames, token, name);
    }
}
