using Corvelle.Engine;

namespace Corvelle;

/// <summary>The story is over. The one way leads home.</summary>
internal sealed class UI_EndGame : VantorUI, IOnly<UI_EndGame>
{
    internal StoryPlace? _place;

    public static UI_EndGame? Instance => Services.Find<UI_EndGame>();

    public static SceneObject Template()
    {
        var place = StoryPlace.Template(out var behind);
        var end = new UI_EndGame { _place = behind };
        var home = Look.Button("Home", end.UI_GoBackToMain, ButtonKind.Lit).Saying(ConfigSettings.Settings.aioBuild ? "STORY_END_HOME" : "STORY_END_START")
            .With(new PressedBy(Key.Enter, Key.Space));
        var words = Look.Column("Words", Look.Tight,
            Look.Text("", Look.StoryName with { Size = 140, MaxSize = 140, LineSpacing = 144 }).Saying("STORY_END_TITLE"),
            Look.Text("", Look.Question with { Color = Look.Soft, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) })
                .Saying("STORY_END_TEXT").Sized(width: 780));
        var content = Look.Column("Content", Look.Groups, words, Look.Row("Buttons", 0, home)).Arranged(alignment: new(0));
        content.Components.Add(new WideOrTall(isTall => content.Filling(isTall ? Look.MarginTall : Look.Margin, isTall ? Look.MarginTall : Look.Margin, 0, Look.Margin)));
        return Cover.Build(end, Order.ChapterTitle, Look.Here.Night, isOpen: false, place, content);
    }

    public override void Show()
    {
        base.Show();
        _place?.TakeFromStage(fades: false);
        _place?.TurnUp();
    }

    public void UI_GoBackToMain()
    {
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.BOOK_STOP, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }
}
