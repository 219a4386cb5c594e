/*
 * Asks for a book language and tells the caller whether it was set. ShowWithInputCallback stores
 * the callback and opens the popup, and Show refreshes the language field first. UI_Confirm tries
 * the selected key on the current book and answers with the result; UI_Cancel answers false.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lets the reader choose a language when a book isn't available in hers.</summary>
internal sealed class UI_PopupTranslations : VantorUI, ISingleton<UI_PopupTranslations>
{
    internal LanguageField? _languageField;
    private Action<bool>? _userCallback;

    public static UI_PopupTranslations? Instance => Services.Find<UI_PopupTranslations>();

    public static SceneObject Template()
    {
        var languages = LanguageField.OpenTemplate(LanguageSource.Book);
        var popup = new UI_PopupTranslations
        {
            _languageField = languages.Get<LanguageField>(),
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _soundOnShow = InterfaceSounds.Open,
        };
        // Leaving by the back key must count as a cancel: a plain Hide would close the popup
        // without giving the caller an answer.
        popup.Parameters.SetCustomHideAction(popup.UI_Cancel);
        var panel = Popup.Panel(IconName.Story, Theme.Text("", Theme.Question).Localized("STORY_LANGUAGE"), languages,
            Theme.Buttons(
                Theme.Button("CancelLanguage", popup.UI_Cancel).Localized("CANCEL"),
                Theme.Button("ConfirmLanguage", popup.UI_Confirm, ButtonKind.Primary).Localized("GDPR_BUTTON_OK").With(new PressedBy(Key.Enter))));
        return Popup.Stage(popup, panel, ZOrder.Questions);
    }

    /// <param name="userInputCallback">Called with whether a language was chosen.</param>
    public void ShowWithInputCallback(Action<bool> userInputCallback)
    {
        _userCallback = userInputCallback;
        Show();
    }

    public override void Show()
    {
        _languageField?.UpdateUI();
        base.Show();
    }

    public void UI_Confirm()
    {
        // Null when nothing is selected. It is still passed on, and SetCurrentTranslation decides
        // whether it is accepted.
        string? key = _languageField?.SelectedItem?.LanguageKey;
        bool isSet = false;
        if (Progression.Instance.CurrentBook is not { } book)
            Log.Error("The CurrentBook is null and it's mandatory to confirm a translation set");
        else if (book.StoryTranslation.SetCurrentTranslation(key))
            isSet = true;
        else
            Log.Error($"The translation that is trying to be set is not available : {key}");
        // A failure also answers false and closes the popup. The callback runs while the popup is
        // still open here, but after Hide in UI_Cancel.
        _userCallback?.Invoke(isSet);
        Hide();
    }

    public void UI_Cancel()
    {
        Hide();
        _userCallback?.Invoke(false);
    }
}
