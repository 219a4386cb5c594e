/*
 * Shows a help page with expandable questions and the fields of a ticket. Template builds the
 * stage but doesn't open it. Install has to come before ShowFaqs, because it stores the language
 * in which the questions are requested. ShowFaqs fills in the fields at once and shows the panel,
 * while ListQuestions adds the questions when the server has answered.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Simulates the support desk: shows common questions, and the data that a ticket would contain. Nothing is sent.</summary>
internal sealed class SupportDesk : DesktopPanel
{
    private readonly SceneObject _questions = Theme.Column("Questions", Theme.SmallGap);
    private readonly SceneObject _fields = Theme.Column("Fields", 0);
    private string _language = "";

    public static SceneObject Template()
    {
        var desk = new SupportDesk();
        var close = Theme.Button("Close", desk.Close, ButtonKind.Primary).Localized("CLOSE").Sized(width: 320);
        var page = Theme.Column("Page", Theme.GroupGap, desk._questions,
            Theme.Column("Ticket", Theme.SmallGap, Theme.Text("", Theme.CardTitle).Localized("SUPPORT_FIELDS"), desk._fields));
        var panel = Popup.Panel(null,
            Theme.Column("Head", Theme.TinyGap,
                Theme.Text("", Theme.SectionTitle).Localized("SUPPORT_HELLO"),
                Theme.Text("", Theme.Note with { Color = Theme.TestInk }).Localized("SUPPORT_ONLY_A_TEST")).Sized(height: 98),
            Popup.Scrolling("Words", page), Theme.Buttons(close));
        // Stage also stores the close button as the one for Enter. That matters here, as this
        // panel is shown by ShowFaqs and doesn't pass through DesktopPanel.Open.
        var stage = desk.Stage(panel, close).With(new TovricManager());
        return Popup.FitHeight(stage, panel);
    }

    public void Install(string appId, string language)
    {
        _language = language;
        PlatformLog.Info(nameof(SupportDesk), $"{appId} speaks {language}");
    }

    /// <summary>
    /// Meant for one call per panel: rows are added to those already there, and closing destroys
    /// the panel.
    /// </summary>
    public void ShowFaqs(Json config)
    {
        // Each member is an object whose text is under "value": a field "version" with the value
        // "7" gives the row "version: 7".
        foreach (var (name, field) in config["customIssueFields"].Members)
            _fields.Children.Add(Theme.Text($"{name}: {field["value"].Text}", Theme.Small, name));
        StartRoutine(ListQuestions());
        Show();
    }

    protected override void Dismiss() => Close();

    /// <summary>A question whose answer can be expanded.</summary>
    private static SceneObject Question(Json item)
    {
        // A missing question or answer becomes an empty text. The answer starts collapsed, and
        // each click on the row toggles it.
        var answer = Theme.Text(item["r"].Text ?? "", Theme.Body with { Color = Theme.SecondaryTextColor }, "Answer");
        answer.Active = false;
        var row = Theme.Column("Question", Theme.TinyGap, Theme.Text(item["q"].Text ?? "", Theme.Body with { Font = Theme.Medium }), answer)
            .Arranged(padding: new(Theme.CardGap, Theme.SmallGap));
        var (ground, ring) = (Theme.Background(Theme.FieldCorner, Theme.Palette.Key), OuterEffect.Ring(Theme.FieldCorner));
        var (rest, pointer, pressed) = (Theme.Palette.Key, Theme.Palette.KeyUnderPointer, Theme.Palette.KeyPressed);
        var button = new Button { Clicked = () => answer.Active = !answer.Active, Target = ground, Colors = new(rest, pointer, pressed, rest, rest) };
        // The ring marks the row only when it was selected by keys; with the pointer, the change
        // of colour is enough.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return row.With(ground, ring, button);
    }

    /// <summary>Requests the questions from the server. If that fails, only the ticket's data are shown.</summary>
    private async Coroutine ListQuestions()
    {
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.FAQ, new() { ["lg"] = _language });
        // "faq" holds a list that is itself written as JSON text, so it has to be parsed a second
        // time.
        foreach (var item in Json.Parse(answer?["faq"].Text, "getfaq").Items)
            _questions.Children.Add(Question(item));
    }
}
