using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title card of a chapter, shown at its beginning and at its end. The story is paused meanwhile.</summary>
internal sealed class UI_NewChapter : VantorUI, ISingleton<UI_NewChapter>
{
    private const string SmallTitle = "<size=65%><font=ROBOTO-LIGHT SDF>";

    /// <summary>Distance of the text from the lower edge.</summary>
    private const float WordsFoot = 104;

    private static readonly TextStyle _words = Theme.StoryName with
    {
        Size = 140,
        LineSpacing = 156,
        MaxSize = 140,
        MinSize = 96,
        MaxLines = 0,
        Alignment = new(VerticalAlignment.Bottom, HorizontalAlignment.Left),
    };

    internal Label? _label;
    internal StoryPlace? _place;

    /// <summary>Shown when the first line is ready; a tap on it opens the chapter.</summary>
    internal VantorUI? _nextUI;

    /// <summary>Whether this is the end of the chapter. Then its last place fades to dark; otherwise its first one fades in.</summary>
    private bool _isEnd;

    /// <summary>The first line was on the screen before the title. It is shown again from its beginning when the title closes.</summary>
    private bool _hidesLine;

    public static UI_NewChapter? Instance => Services.Find<UI_NewChapter>();

    public string? Text
    {
        get => _label?.Text;
        set => _label?.Text = value;
    }

    /// <summary>Everything for the next line is loaded.</summary>
    public static bool IsStaged =>
        HistoireGoogleFU.GetInstance() is null or { Status: HistoireGoogleFU.StatusType.Assets_Loaded or HistoireGoogleFU.StatusType.All_Loaded };

    public static SceneObject Template()
    {
        var label = new Label { Style = _words, CatchesPointer = false };
        var arrow = new Icon { Name = IconName.Play, Size = 36, Color = Theme.Ink };
        var next = new NextArrow { _icon = arrow };
        var place = StoryPlace.Template(out var behind);
        var card = new UI_NewChapter { _label = label, _nextUI = next, _place = behind };
        var sign = new SceneObject("Sign")
        {
            Children =
            {
                Glow("Dark", Theme.Palette.Background, 240, isLight: false), Glow("Light", Theme.Palette.Accent.WithAlpha(0.6f), 110, isLight: true),
                new SceneObject("Icon") { Components = { arrow } },
            },
        };
        var go = new SceneObject("GoOn")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), next, new HitArea(), new TapArea(card.HideWhenReady) },
            Children = { sign },
        }.Filling();
        var words = Theme.Text(label, "Title");
        words.Components.Add(new OrientationLayout(isTall =>
        {
            float side = isTall ? Theme.MarginTall : Theme.Margin;
            words.Filling(side, side, 0, WordsFoot);
            sign.Rect.Anchor = new(isTall ? 1 : 0.5f, 0);
            sign.Rect.AnchoredPosition = isTall ? new(-90, 108) : new(736, 124);         // where the arrow stands while reading
        }));
        return Cover.Build(card, ZOrder.ChapterTitle, Theme.Palette.Background, isOpen: false, place, words, go);
    }

    public void SetChapter(Chapter? chapter)
    {
        _isEnd = false;
        Text = chapter == null ? "" : $"{SmallTitle}{chapter.Season.DisplayName}</font></size> \n{chapter.DisplayName}";
    }

    public void SetChapterEnd(Chapter? chapter)
    {
        _isEnd = true;
        Text = chapter == null ? "" : $"{SmallTitle}{i18n.Translate("AIO_END_CHAPTER")}\n{chapter.Season.DisplayName}</font></size> \n{chapter.DisplayName}";
    }

    /// <summary>Names a chapter by its number in the whole story. The first one is a tutorial and isn't counted.</summary>
    public static string GetStringChapter(int i)
    {
        const int firstSeason = 12;
        if (i == 1)
            return i18n.Translate("TUTORIAL");
        if (Progression.Instance.LastChapterId <= firstSeason)
            return $"{i18n.Translate("CHAPTER")} {i - 1}";
        var (season, number) = i <= firstSeason ? (1, i - 1) : (2, i - firstSeason);
        return $"{SmallTitle}{i18n.Translate("SAISON")} {season}</font></size> \n{i18n.Translate("CHAPTER")} {number}";
    }

    public override void Show()
    {
        _nextUI?.Hide();
        _hidesLine = !_isEnd && IsStaged;
        base.Show();
        _place?.TakeFromStage(fades: false);
        if (_isEnd)
            _place?.TurnDown();
        StartRoutine(nameof(ShowNextUIWhenReady), ShowNextUIWhenReady());
    }

    public override void Hide()
    {
        base.Hide();
        if (_hidesLine)
            UI_Dialogue.Instance?.UpdateUI();
        _hidesLine = false;
    }

    public void HideWhenReady() => StartRoutine(nameof(DoHideWhenReady), DoHideWhenReady());

    private static SceneObject Glow(string name, Color color, float size, bool isLight) => new(name)
    {
        Components = { new Picture { Sprite = SoftShapes.Glow, IsAdditive = isLight, Color = color, CatchesPointer = false } },
        Rect = { SizeDelta = new(size) },
    };

    private async Coroutine ShowNextUIWhenReady()
    {
        double earliest = Host.Current.Time + 1;
        await Wait.Seconds(Theme.ArriveTime);
        UI_Dialogue.Instance?.Clear();           // otherwise the old line would be visible while the title fades out
        if (_isEnd)
        {
            CharactersController.Instance.Clear();
            return;                              // ChapterEnd closes it
        }
        await Wait.Until(static () => IsStaged);
        _place?.TakeFromStage(fades: true);
        _place?.TurnUp();
        await Wait.Until(() => Host.Current.Time >= earliest);
        _nextUI?.Show();
    }

    private async Coroutine DoHideWhenReady()
    {
        await Wait.Until(static () => IsStaged);
        await Wait.Seconds(0.1);
        Hide();
    }
}
