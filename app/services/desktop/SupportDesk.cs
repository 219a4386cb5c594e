using Corvelle.Engine;

namespace Corvelle;

/// <summary>The support desk as a test: questions with their answers, and what a ticket would carry. Nothing is sent.</summary>
internal sealed class SupportDesk : DesktopPanel
{
    private readonly SceneObject _questions = Look.Column("Questions", Look.Tight);
    private readonly SceneObject _fields = Look.Column("Fields", 0);
    private string _language = "";

    public static SceneObject Template()
    {
        var desk = new SupportDesk();
        var close = Look.Button("Close", desk.Close, ButtonKind.Lit).Saying("CLOSE").Sized(width: 320);
        var page = Look.Column("Page", Look.Groups, desk._questions, Look.Column("Ticket", Look.Tight, Look.Text("", Look.CardTitle).Saying("SUPPORT_FIELDS"), desk._fields));
        var panel = Popup.Panel(null,
            Look.Column("Head", Look.Hair, Look.Text("", Look.SectionTitle).Saying("SUPPORT_HELLO"), Look.Text("", Look.Note with { Color = Look.TestInk }).Saying("SUPPORT_ONLY_A_TEST")).Sized(height: 98),
            Popup.Scrolling("Words", page), Look.Buttons(close));
        var stage = desk.Stage(panel, close).With(new TovricManager());
        return Popup.FitHeight(stage, panel);
    }

    public void Install(string appId, string language)
    {
        _language = language;
        PlatformLog.Info(nameof(SupportDesk), $"{appId} speaks {language}");
    }

    public void ShowFaqs(Json config)
    {
        foreach (var (name, field) in config["customIssueFields"].Members)
            _fields.Children.Add(Look.Text($"{name}: {field["value"].Text}", Look.Small, name));
        StartRoutine(ListQuestions());
        Show();
    }

    protected override void Dismiss() => Close();

    /// <summary>A question that unfolds its answer.</summary>
    private static SceneObject Question(Json item)
    {
        var answer = Look.Text(item["r"].Text ?? "", Look.Body with { Color = Look.Soft }, "Answer");
        answer.Active = false;
        var row = Look.Column("Question", Look.Hair, Look.Text(item["q"].Text ?? "", Look.Body with { Font = Look.Medium }), answer)
            .Arranged(padding: new(Look.Between, Look.Tight));
        var (ground, ring) = (Look.Ground(Look.FieldCorner, Look.Here.Key), Surround.Ring(Look.FieldCorner));
        var (rest, pointer, pressed) = (Look.Here.Key, Look.Here.KeyUnderPointer, Look.Here.KeyPressed);
        var button = new Button { Clicked = () => answer.Active = !answer.Active, Target = ground, Colors = new(rest, pointer, pressed, rest, rest) };
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return row.With(ground, ring, button);
    }

    /// <summary>Without an answer the desk has its fields alone.</summary>
    private async Steps ListQuestions()
    {
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.FAQ, new() { ["lg"] = _language });
        foreach (var item in Json.Parse(answer?["faq"].Text, "getfaq").Items)
            _questions.Children.Add(Question(item));
    }
}
