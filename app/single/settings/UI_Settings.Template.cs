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
    internal readonly Template _tabTemplate = new(static () => TabLine.Tab(new TabButton { _canSelectOnStart = false }));
    internal SceneObject _closeButton = null!, _tabParent = null!;

    private readonly CopySign _copy = new();

    public static SceneObject Template() => new UI_Settings
    {
        _displayInterfaceBackground = true,
        _registerBackButtonOnShowHide = true,
        IsHeard = true,
    }.Build();

    private static SceneObject Row(string key, SceneObject control)
    {
        var text = Look.Text("", Look.Body with { LineSpacing = 0 }).Saying(key).Growing();
        return Look.Row(key, Look.Between, text, control).Arranged(widths: ChildSize.Fit).With(new LayoutElement { MinHeight = Look.ButtonHeight });
    }

    private SceneObject Build()
    {
        _closeButton = Look.Button("CloseSettings", Hide, ButtonKind.Lit).Saying("OK").Sized(width: 320);
        var tabs = TabLine.Build("Tabs", new TabsWidget());
        _tabParent = tabs.Find("Tabs")!;
        var options = Look.Column("Rows", Look.Tight,
            Row("SETTINGS_LANGUAGE", LanguageField.Template(LanguageSource.App)),
            Row("SETTINGS_TEXT_SIZE", AccessibilityUISizeDropdownButton.Template()),
            Row("SETTINGS_TEXT_SPEED", AccessibilityTypeWriterSpeedDropdownButton.Template()),
            Row("SETTINGS_SOUNDS", _soundWidget.Build("Sounds")),
            Row("SETTINGS_VIBRATIONS", _vibrationWidget.Build("Vibrations")),
            Row("SETTINGS_FX", _fxWidget.Build("Effects")));
        var privacy = Look.Column("Privacy", Look.Groups,
            Look.Text("", Look.SectionTitle).Saying("GDPR_TITLE"), Look.Text("", Look.Body with { Color = Look.Soft }).Saying("GDPR_TEXT"),
            Look.Buttons(Look.Button("Consent", static () => UI_GDPRConsentPopup.Instance?.ShowMainPanel()).Saying("GDPR_CHANGE").Sized(width: 480)), Number());
        var pages = new SceneObject("Pages")
        {
            Components = { new LayoutElement { PreferredHeight = PagesHeight, MinHeight = PagesHeight } },
            Children = { _optionsPage.Around("Options", options.Filling()), _accountPages.Around("Accounts", _accountPages.Build()), _legalPages.Around("Legal", privacy.Filling()) },
        };
        return Popup.Stage(this, Popup.Panel(null, tabs, pages, Look.Buttons(_closeButton)).Sized(width: Width), Order.Settings);
    }

    /// <summary>The support asks for it.</summary>
    private SceneObject Number()
    {
        var number = new Label();
        number.CatchesPointer = false;
        var button = Look.Button("Number", CopyLongIDToClipboard, words: number);
        number.Style = Look.ButtonWords with { Color = Look.Soft, MinSize = 16 };
        var script = new LongIDToLabelProcessScript { _useVersion = true };
        number.Owner.Components.Add(script);
        _legalPages._processScripts = [script];
        button.Find("Face")!.Children.Add(_copy.Build());
        return button;
    }
}
