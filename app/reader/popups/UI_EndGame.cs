/*
 * Closes a finished story with a title, a short text and one button, laid over a StoryPlace.
 * Template builds the card and hands it to Cover.Build as not open; Show later opens it, then has
 * the place take from the stage and turn up. The button, Enter or Space runs UI_GoBackToMain,
 * which reports the stop before it loads the home scene.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shown after the last chapter. Its only button leads home.</summary>
internal sealed class UI_EndGame : VantorUI, ISingleton<UI_EndGame>
{
    internal StoryPlace? _place;

    public static UI_EndGame? Instance => Services.Find<UI_EndGame>();

    public static SceneObject Template()
    {
        var place = StoryPlace.Template(out var behind);
        var end = new UI_EndGame { _place = behind };
        var home = Theme.Button("Home", end.UI_GoBackToMain, ButtonKind.Primary)
            .Localized(ConfigSettings.Settings.aioBuild ? "STORY_END_HOME" : "STORY_END_START")
            .With(new PressedBy(Key.Enter, Key.Space));
        var words = Theme.Column("Words", Theme.SmallGap,
            Theme.Text("", Theme.StoryName with { Size = 140, MaxSize = 140, LineSpacing = 144 }).Localized("STORY_END_TITLE"),
            Theme.Text("", Theme.Question with { Color = Theme.SecondaryTextColor, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) })
                .Localized("STORY_END_TEXT").Sized(width: 780));
        var content = Theme.Column("Content", Theme.GroupGap, words, Theme.Row("Buttons", 0, home)).Arranged(alignment: new(0));
        // Only the two side margins depend on the orientation; the top stays 0 and the foot stays
        // Theme.Margin.
        content.Components.Add(new OrientationLayout(isTall =>
            content.Filling(isTall ? Theme.MarginTall : Theme.Margin, isTall ? Theme.MarginTall : Theme.Margin, 0, Theme.Margin)));
        return Cover.Build(end, ZOrder.ChapterTitle, Theme.Palette.Background, isOpen: false, place, content);
    }

    public override void Show()
    {
        base.Show();
        _place?.TakeFromStage(fades: false);
        _place?.TurnUp();
    }

    public void UI_GoBackToMain()
    {
        // Sent before the scene changes, because the event asks for the current energy, progress,
        // book and season.
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.BOOK_STOP,
            trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }
}
