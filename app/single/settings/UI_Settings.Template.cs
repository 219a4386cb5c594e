/*
 * Builds the settings popup: a line of tabs, a stack of three pages and the closing button. Build
 * creates the rows and keeps the widgets, pages and tab parent in fields. The tabs themselves are
 * added later, when OnFirstFrame in the other part of the class calls InitPages and connects the
 * switches. The privacy page also contains the button with the player ID, made by Number.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Settings
{
    private const float Width = 1000, PagesHeight = 640;

    internal readonly ToggleWidget _soundWidget = new();
    internal readonly ToggleWidget _vibrationWidget = new();
    internal readonly ToggleWidget _fxWidget = new();
    internal readonly UI_SelectionWindow _optionsPage = new();
    internal readonly UI_Profiles _accountPages = new();
    internal readonly UI_SelectionWindow _legalPages = new();
    /// <summary>
    /// AddTab makes one copy for each page and needs a TabButton on it, which this factory
    /// supplies.
    /// </summary>
    internal readonly Template _tabTemplate = new(static () => TabLine.Tab(new TabButton { _canSelectOnStart = false }));
    /// <summary>
    /// Null until Build has run. Template calls it directly after construction, so later code can
    /// rely on both.
    /// </summary>
    internal SceneObject _closeButton = null!, _tabParent = null!;

    private readonly CopySign _copy = new();

    public static SceneObject Template() => new UI_Settings
    {
        _displayInterfaceBackground = true,
        _registerBackButtonOnShowHide = true,
        PlaysSounds = true,
    }.Build();

    /// <summary>
    /// The key serves as the object's name and as the translation key. The text grows into the
    /// width that the control leaves free.
    /// </summary>
    private static SceneObject Row(string key, SceneObject control)
    {
        var text = Theme.Text("", Theme.Body with { LineSpacing = 0 }).Localized(key).Growing();
        return Theme.Row(key, Theme.CardGap, text, control).Arranged(widths: ChildSize.Fit).With(new LayoutElement { MinHeight = Theme.ButtonHeight });
    }

    private SceneObject Build()
    {
        _closeButton = Theme.Button("CloseSettings", Hide, ButtonKind.Primary).Localized("OK").Sized(width: 320);
        var tabs = TabLine.Build("Tabs", new TabsWidget());
        // AddTab appends the tab buttons to this object. If the name were not found, the null
        // would pass here and fail only there, in the first frame.
        _tabParent = tabs.Find("Tabs")!;
        // The three toggles are merely built here; OptionSwitches connects them to their settings
        // in OnFirstFrame.
        var options = Theme.Column("Rows", Theme.SmallGap,
            Row("SETTINGS_LANGUAGE", LanguageField.Template(LanguageSource.App)),
            Row("SETTINGS_TEXT_SIZE", AccessibilityUISizeDropdownButton.Template()),
            Row("SETTINGS_TEXT_SPEED", AccessibilityTypeWriterSpeedDropdownButton.Template()),
            Row("SETTINGS_SOUNDS", _soundWidget.Build("Sounds")),
            Row("SETTINGS_VIBRATIONS", _vibrationWidget.Build("Vibrations")),
            Row("SETTINGS_FX", _fxWidget.Build("Effects")));
        var privacy = Theme.Column("Privacy", Theme.GroupGap,
            Theme.Text("", Theme.SectionTitle).Localized("GDPR_TITLE"),
            Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("GDPR_TEXT"),
            Theme.Buttons(Theme.Button("Consent", static () => UI_GDPRConsentPopup.Instance?.ShowMainPanel()).Localized("GDPR_CHANGE").Sized(width: 480)),
            Number());
        // Minimum and preferred height are equal, so the pages ask for the same 640 whichever tab
        // is selected.
        var pages = new SceneObject("Pages")
        {
            Components = { new LayoutElement { PreferredHeight = PagesHeight, MinHeight = PagesHeight } },
            Children =
            {
                _optionsPage.Around("Options", options.Filling()),
                _accountPages.Around("Accounts", _accountPages.Build()),
                _legalPages.Around("Legal", privacy.Filling()),
            },
        };
        return Popup.Stage(this, Popup.Panel(null, tabs, pages, Theme.Buttons(_closeButton)).Sized(width: Width), ZOrder.Settings);
    }

    /// <summary>Creates the button with the player ID that the support team asks for. A press copies it.</summary>
    private SceneObject Number()
    {
        var number = new Label();
        // Lets presses on the digits go to the button around them instead of ending at the label.
        number.CatchesPointer = false;
        var button = Theme.Button("Number", CopyLongIDToClipboard, words: number);
        // Assigned after Theme.Button has received the label, so this smaller, dimmer style is the
        // last one set.
        number.Style = Theme.ButtonWords with { Color = Theme.SecondaryTextColor, MinSize = 16 };
        var script = new LongIDToLabelProcessScript { _useVersion = true };
        number.Owner.Components.Add(script);
        // The script sits on the label but is also registered with the legal page. The label is
        // for display: a press copies _currentSaveId from SavesManager, not the text shown.
        _legalPages._processScripts = [script];
        // The copy sign goes inside the button's "Face" object. It is the same _copy that
        // CopyLongIDToClipboard uses, so it must be built here.
        button.Find("Face")!.Children.Add(_copy.Build());
        return button;
    }
}
