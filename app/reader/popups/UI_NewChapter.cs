using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title of a chapter, at its beginning and at its end. The story waits behind it.</summary>
internal sealed class UI_NewChapter : VantorUI, IOnly<UI_NewChapter>
{
    private const string SmallTitle = "<size=65%><font=ROBOTO-LIGHT SDF>";

    internal Label? _label;

    /// <summary>Comes when the first line is staged: a tap on it opens the chapter.</summary>
    internal VantorUI? _nextUI;

    public static UI_NewChapter? Instance => Services.Find<UI_NewChapter>();

    public string? Text
    {
        get => _label?.Text;
        set => _label?.Text = value;
    }

    private static bool IsStaged => HistoireGoogleFU.GetInstance()?.Status is HistoireGoogleFU.StatusType.Assets_Loaded or HistoireGoogleFU.StatusType.All_Loaded;

    public static SceneObject Template()
    {
        var label = new Label { Style = Look.PageTitle with { Size = 96, LineSpacing = 110, AutoSize = false, MaxLines = 0, Alignment = Look.Centered }, CatchesPointer = false };
        var arrow = new Icon { Name = IconName.Play, Size = 48, Color = Look.Ink };
        var next = new NextArrow { _icon = arrow };
        var card = new UI_NewChapter { _label = label, _nextUI = next };
        var go = new SceneObject("GoOn")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), next, new HitArea(), new TapArea(card.HideWhenReady) },
            Children = { new SceneObject("Place") { Children = { new SceneObject("Icon") { Components = { arrow } } } } },
        }.Filling();
        go.Children[0].Rect.Anchor = new(0.5f, 0.16f);
        var light = new SceneObject("Light") { Components = { new PanelLight() } }.Filling();
        return Cover.Build(card, Order.ChapterTitle, Look.Saltlight.Night, isOpen: false, light, Look.Words(label, "Title").Filling(Look.Margin, Look.Margin), go);
    }

    public void SetChapter(Chapter? chapter) => Text = chapter == null ? "" : $"{SmallTitle}{SeasonOf(chapter)}</font></size> \n{chapter.DisplayName}";

    public void SetChapterEnd(Chapter? chapter) =>
        Text = chapter == null ? "" : $"{SmallTitle}{Translate("AIO_END_CHAPTER")}\n{SeasonOf(chapter)}</font></size> \n{chapter.DisplayName}";

    /// <summary>Names a chapter by its number in the whole story. The first one shows how to read and isn't counted.</summary>
    public static string GetStringChapter(int i)
    {
        const int firstSeason = 12;
        if (i == 1)
            return Translate("TUTORIAL");
        if (Progression.Instance.LastChapterId <= firstSeason)
            return $"{Translate("CHAPTER")} {i - 1}";
        var (season, number) = i <= firstSeason ? (1, i - 1) : (2, i - firstSeason);
        return $"{SmallTitle}{Translate("SAISON")} {season}</font></size> \n{Translate("CHAPTER")} {number}";
    }

    public override void Show()
    {
        _nextUI?.Hide();
        base.Show();
        StartRoutine(nameof(ShowNextUIWhenReady), ShowNextUIWhenReady());
    }

    public void HideWhenReady() => StartRoutine(nameof(DoHideWhenReady), DoHideWhenReady());

    private static string Translate(string key) => i18n.GetInstance().getTranslation(key);

    private static string SeasonOf(Chapter chapter) => $"{Translate("SAISON")} {chapter.Season.SeasonIndex}";

    private async Steps ShowNextUIWhenReady()
    {
        await Wait.Seconds(1);
        await Wait.Until(static () => IsStaged);
        _nextUI?.Show();
    }

    private async Steps DoHideWhenReady()
    {
        await Wait.Until(static () => IsStaged);
        await Wait.Seconds(0.1);
        Hide();
    }
}
