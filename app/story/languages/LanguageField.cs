/*
 * Shows the current language of the interface or of the current book on a button, and offers the
 * others in a list. UpdateDropdown is the centre: it refreshes the button's label and, depending
 * on the source, builds the items, each of which reports clicks to OnNewSelectedItem. A click
 * either changes the language at once or, in the popup variant, only moves SelectedItem for other
 * code to read. App languages can be filled in only after ConfigSettings is initialised, so the
 * field also listens for that event.
 */
using Corvelle.Engine;

namespace Corvelle;

internal enum LanguageSource
{
    /// <summary>The language of the interface.</summary>
    App,
    /// <summary>The language of the current book.</summary>
    Book,
}

/// <summary>Shows the current language, and lets the reader choose another one.</summary>
internal sealed class LanguageField : VantorUI
{
    /// <summary>
    /// Make sets this and the next three fields before the field is created, and OnCreate already
    /// relies on them.
    /// </summary>
    internal DropDownFullscreenWidget? _dropdown;
    internal Template? _templateItem;
    internal Label? _buttonLabel;
    internal LanguageSource _languageSource;

    /// <summary>Whether a choice is applied at once. Otherwise it is only stored in <see cref="SelectedItem"/>.</summary>
    internal bool _behaviourOnSelect = true;

    /// <summary>
    /// Set by a click, and also while the list is filled, when an item for the current language is
    /// added. It is null until one of these happens.
    /// </summary>
    public LanguageButtonWidget? SelectedItem { get; private set; }

    protected override bool IsPart => true;

    /// <summary>
    /// In lower case, because the item keys and GetLanguageLabelText are compared with it by exact
    /// match.
    /// </summary>
    private static string AppLanguage => i18n.GetInstance().GetCurrentAppLanguage().ToLowerInvariant();

    /// <summary>
    /// Looked up at each use, so it follows a change of book; null while no book is open.
    /// </summary>
    private static StoryTranslation? Translation => Progression.Instance.CurrentBook?.StoryTranslation;

    /// <summary>A button that opens the list of languages.</summary>
    public static SceneObject Template(LanguageSource source)
    {
        var dropdown = DropDownFullscreenWidget.Template();
        var label = new Label();
        // The label is shared: the field writes its text, and the opener shows it on the button.
        var field = Make(source, dropdown, label);
        return DropDownFullscreenWidget.Opener(nameof(LanguageField), field, dropdown, label, field.ShowDropdown);
    }

    /// <summary>The list of languages without a button, for a popup.</summary>
    public static SceneObject OpenTemplate(LanguageSource source)
    {
        var options = Theme.Row("Languages", Theme.SmallGap).Arranged(flow: Flow.Wrap);
        // The dropdown puts its options into the popup; its own page is never shown.
        var field = Make(source, new SceneObject("List") { Components = { new DropDownFullscreenWidget { _parentContainer = options } } }, null);
        // A click in the popup therefore only marks an item, and the language stays as it is until
        // other code applies SelectedItem.
        field._behaviourOnSelect = false;
        // Replaces the template that Make has set, to give the buttons a fixed width.
        field._templateItem = new Template(static () => LanguageButtonWidget.Template().Sized(width: 264));
        return options.With(field);
    }

    public void UpdateUI() => UpdateDropdown(false);

    public void ShowDropdown()
    {
        if (_dropdown == null)
            return;
        // Emptied first, so that the items are built anew with the present selection instead of
        // being added to those of the last opening.
        _dropdown.Clear();
        UpdateDropdown(true);
        if (!_dropdown.IsShown)
            _dropdown.Show();
    }

    public void LateInit() => UpdateDropdown(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        // A field for a book isn't filled here; it waits for UpdateUI, ShowDropdown or a change of
        // the interface language.
        if (_languageSource != LanguageSource.App)
            return;
        // Fills the label if the settings are ready. If they aren't, this does nothing, and
        // LateInit does the work when the event comes.
        UpdateDropdown(false);
        ConfigSettings.OnInitEvent += LateInit;
        // Without this the event would keep calling a field that has been destroyed.
        WhenDestroyed(() => ConfigSettings.OnInitEvent -= LateInit);
    }

    protected override void OnLocalizeEventHandler()
    {
        // The list is closed because its selection belongs to the previous language.
        _dropdown?.Hide();
        UpdateDropdown(false);
    }

    private static LanguageField Make(LanguageSource source, SceneObject dropdown, Label? label) => new()
    {
        _dropdown = dropdown.Get<DropDownFullscreenWidget>(),
        _templateItem = new Template(LanguageButtonWidget.Template),
        _buttonLabel = label,
        _languageSource = source,
    };

    private static void LogNoBook() => Log.Error("CurrentBook is null. Cannot fill the dropdown because its source is set to Book and no book has been found.");

    /// <summary>
    /// For the app, addItem decides whether items are built or only the label is refreshed. The
    /// book source ignores it.
    /// </summary>
    private void UpdateDropdown(bool addItem)
    {
        // With the app as source and settings that aren't initialised, no branch applies and the
        // call ends silently.
        if (_templateItem == null)
            Log.Error("There is no item template for languages");
        else if (_languageSource == LanguageSource.Book)
            FillFromBook();
        else if (ConfigSettings.Instance.IsInit)
            FillFromApp(addItem);
    }

    /// <summary>Fills the list at each refresh of the field, not only when the list is opened.</summary>
    private void FillFromBook()
    {
        if (Translation is not { } translation)
            return;
        var offered = translation.AvailableTranslations;
        foreach (string key in offered)
            AddItem(key);
        // Prefers the stored language, then English, then the first one offered. With fr and en on
        // offer and de stored, the label reads English. If nothing is offered, the label keeps its
        // text.
        string? shown = translation.IsTranslationAvailableWithCurrentSettings() ? translation.GetCurrentTranslation()
            : offered.Contains("en") ? "en" : offered.FirstOrDefault();
        if (shown != null)
            _buttonLabel?.Text = LanguageButtonWidget.GetLanguageLabelText(shown);
    }

    private void FillFromApp(bool addItem)
    {
        // Without addItem the loop runs over an empty list, as it does when the settings name no
        // languages.
        foreach (string key in addItem ? ConfigSettings.Settings.languages ?? [] : [])
            AddItem(key);
        _buttonLabel?.Text = LanguageButtonWidget.GetLanguageLabelText(AppLanguage);
    }

    private void AddItem(string key)
    {
        if (CreateItem(key) is not { } item)
            return;
        _dropdown?.AddItem(key, item);
        // Keeps SelectedItem in step with the newly built items; otherwise the next click would
        // deselect the wrong button.
        if (Alive(item) && item.Get<LanguageButtonWidget>() is { IsSelected: true } selected)
            SelectedItem = selected;
    }

    private SceneObject? CreateItem(string key)
    {
        string? selected = AppLanguage;
        if (_languageSource == LanguageSource.Book)
        {
            if (Translation is not { } translation)
            {
                LogNoBook();
                return null;
            }
            selected = translation.IsTranslationAvailableWithCurrentSettings()
                ? translation.GetCurrentTranslation()
                : translation.AvailableTranslations.FirstOrDefault();
        }
        // UpdateDropdown has already ruled out a missing template.
        var item = _templateItem!.Make();
        item.Name = key;
        var language = item.Get<LanguageButtonWidget>()!;
        language.LanguageKey = key;
        // The comparison is case-sensitive: a key FR would not match fr, and its label would read
        // English.
        language.SetSelected(key == selected);
        language.OnClickOnWidget += OnNewSelectedItem;
        return item;
    }

    private void OnNewSelectedItem(DropDownButtonWidget item)
    {
        // The previous selection may have been destroyed with an earlier list, or there may be
        // none yet.
        if (Alive(SelectedItem))
            SelectedItem.SetSelected(false);
        SelectedItem = item as LanguageButtonWidget;
        SelectedItem?.SetSelected(true);
        if (!_behaviourOnSelect || SelectedItem is not { LanguageKey: var key })
            return;
        _dropdown?.Hide();
        // The interface takes the code in upper case, so de is passed as DE; a book keeps the
        // lower-case key.
        if (_languageSource == LanguageSource.App)
            i18n.GetInstance().ChangeLanguage(key.ToUpperInvariant());
        else
            SetStoryLanguage(key);
    }

    private void SetStoryLanguage(string key)
    {
        UpdateDropdown(false);
        // SetCurrentTranslation stores the key only if the book offers it. The current scene is
        // then loaded again to show the book in that language; a refused key leaves the stored one
        // unchanged.
        if (Translation is not { } translation)
            LogNoBook();
        else if (translation.SetCurrentTranslation(key))
            SceneService.Instance.LoadScene(SceneService.GetCurrentSceneType(), null);
        else
            Log.Error($"The translation that is trying to be set is not available : {key}");
    }
}
