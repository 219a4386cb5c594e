using Corvelle.Engine;

namespace Corvelle;

/// <summary>The story is over. The one way leads home.</summary>
internal sealed class UI_EndGame : VantorUI, IOnly<UI_EndGame>
{
    public static UI_EndGame? Instance => Services.Find<UI_EndGame>();

    public static SceneObject Template()
    {
        var end = new UI_EndGame();
        var content = Look.Column("Content", Look.Groups,
            Look.Image(IconName.Lamp, 96, Look.Saltlight.Accent),
            Look.Text("", Look.PageTitle with { Alignment = Look.Centered }).Saying("STORY_END_TITLE"),
            Look.Text("", Look.Question with { Color = Look.Soft }).Saying("STORY_END_TEXT"),
            Look.Buttons(Look.Button("Home", end.UI_GoBackToMain, ButtonKind.Lit).Saying("STORY_END_HOME").Sized(width: 480)));
        content.Rect.SizeDelta = new(960, 0);
        var place = new SceneObject("Place") { Components = { new LayoutGroup { Alignment = new(0.5f) } }, Children = { content.Sized(width: 960) } }.Filling();
        return Cover.Build(end, Order.ChapterTitle, Look.Saltlight.Night, isOpen: false, new SceneObject("Light") { Components = { new PanelLight() } }.Filling(), place);
    }

    public void UI_GoBackToMain()
    {
        TrackingSpooler.Instance.TrackCustomEvent("book.stop", trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }
}
