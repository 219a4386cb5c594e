using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leads back into the story that was read last. Who hasn't read anything finds one to begin with.</summary>
internal sealed class AIOLastGamePlayed : AIOAbstractSection
{
    private const float Width = 624, Height = 544, TallHeight = 320;

    internal Picture? _backgroundImage;
    internal AIOUniverseLogo? _universeLogo;
    internal Label? _gameTitleLabel;
    internal Label? _seasonLabel;
    internal Label? _chapterLabel;
    internal AIOProgressBar? _progressBar;

    /// <summary>Only there for a story that was really read.</summary>
    internal SceneObject? _lastGamePlayedObject;
    internal AIOEnergyPin? _energyPin;

    /// <summary>Says what the button does.</summary>
    internal Label? _playLabel;
    internal Button? _playButton;

    /// <summary>The picture, its shade and what stands beside it, which change places in a tall window.</summary>
    internal SceneObject? _art;
    internal Portrait? _portrait;
    internal Shade? _shade;
    internal SceneObject? _words;
    internal SceneObject? _card;
    internal CastLight? _light;

    private Season? _season;

    public static SceneObject Template()
    {
        var last = new AIOLastGamePlayed
        {
            _backgroundImage = new Picture(),
            _gameTitleLabel = new Label { Style = Look.SectionTitle with { MaxLines = 1 } },
            _seasonLabel = new Label { Style = Look.Note },
            _chapterLabel = new Label { Style = Look.Note },
            _playLabel = new Label(),
            _shade = new Shade { Color = Look.Saltlight.Paper, Deepest = 1 },
        };
        last._art = Look.Awaited(last._backgroundImage);
        last._art.Components.Add(new Mask());
        last._backgroundImage.Owner.Components.Add(last._portrait = new Portrait(last._backgroundImage));
        last._art.Children.Add(new SceneObject("Shade") { Components = { last._shade } }.Filling());
        var (pin, bar) = (AIOEnergyPin.Template(), AIOProgressBar.Template());
        (last._energyPin, last._progressBar) = (pin.Get<AIOEnergyPin>(), bar.Get<AIOProgressBar>());
        last._lastGamePlayedObject = Look.Row("Chapter", Look.Hair, Look.Text("·", Look.Note), Look.Words(last._chapterLabel, "Chapter"));
        var play = Look.Button("Continue", last.PlayGame, ButtonKind.Lit, IconName.Play, last._playLabel);
        last._playButton = play.Get<Button>();
        last._words = Look.Column("Words", Look.Hair,
            Look.Words(last._gameTitleLabel, "Title"), Look.Row("Place", Look.Hair, Look.Words(last._seasonLabel, "Season"), last._lastGamePlayedObject),
            new SceneObject("Progress") { Components = { new LayoutGroup { Widths = ChildSize.Fit, Padding = new(0, Look.Tight) } }, Children = { bar } },
            play);
        last._words.Get<LayoutGroup>()!.Alignment = default;
        last._card = Look.Card("Card", last.PlayGame, Color.Black, last._art, last._words.Filling(Look.Groups, Look.Groups, Look.Groups, Look.Groups), pin);
        last._light = last._card.GetBelow<CastLight>().First();
        (pin.Rect.Anchor, pin.Rect.Pivot, pin.Rect.SizeDelta, pin.Rect.AnchoredPosition) = (new(1), new(1), new(Look.SmallHeight), new(-Look.Hair));
        return PageMargins.Section("LastGamePlayed", last, Width, last._card);
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        if (_season != null)
            UpdateUIWithGame();
        else if ((_season = Progression.Instance.GetLastPlayedSeason()) is { LastChapterPlayedTimeStamp: > 0 })
            UpdateUIWithGame();
        else
        {
            UpdateUINoGame();
            _lastGamePlayedObject?.Active = false;
        }
    }

    public void UpdateUINoGame()
    {
        LogManager.Instance.Log(nameof(AIOLastGamePlayed), LogLevel.DEBUG, "Last Game Played", "There is no last game played");
        _season = null;
        var progression = Progression.Instance;
        string chosen = AIOLibrary.Json["continue_reading_default"].AsText().Split('_')[0];
        var game = chosen == "" ? null : progression.GetGame(chosen);
        game ??= GetARandomReleasedGame(progression.GetAllGames() ?? []);
        _season = game?.Seasons.FirstOrDefault();
        _isDisplayable = Owner.Active = _season != null;
        if (_season != null)
            UpdateUIWithGame();
    }

    public static Game? GetARandomReleasedGame(IReadOnlyList<Game> games)
    {
        Game[] released = [.. games.Where(static game => game.IsReleased)];
        return released.Length == 0 ? null : released[Random.Shared.Next(released.Length)];
    }

    public void UpdateUIWithGame()
    {
        var season = _season!;
        _backgroundImage?.Expect(season.GetAsyncHeaderSprite, sprite =>
        {
            if (sprite == null)
                return;
            _backgroundImage.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
            if (_light != null)
                PictureLight.Find(sprite, color => _light.Color = color.WithAlpha(_light.Color.A));
            LightRoom(sprite);
        });
        _universeLogo?.SetUniverse(season.Game.Universe);
        OnLocalizeEventHandler();
        _progressBar?.SetProgress(season.ProgressionPercent);
        _energyPin?.SetBook(season);
    }

    public void PlayGame()
    {
        if (_season?.LastChapterPlayed is { IsReleased: false } chapter)
            chapter.Play();                      // says that it isn't out
        else
            _season?.LastChapterPlayed?.ConfirmPlayChapter();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnCurrentActiveProfileChangeEvent();
        RegisterOnLocalizeEvent();
        RegisterOnAccessibilityChangeEvent();
        Arrange();
    }

    protected override void OnCurrentActiveProfileChangeEventHandler() => _season = null;

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    protected override void OnLocalizeEventHandler()
    {
        if (_season == null)
            return;
        _gameTitleLabel?.Text = _season.Game.DisplayName;
        _seasonLabel?.Text = _season.DisplayName;
        if (_season.LastChapterPlayed is { } chapter)
            _chapterLabel?.Text = chapter.DisplayName;
        bool isOut = _season.LastChapterPlayed is not { IsReleased: false };
        _playButton?.Interactable = isOut;
        _playLabel?.Text = i18n.GetInstance().getTranslation(!isOut ? "CHAPTER_NOT_OUT_SHORT" : _season.IsInProgress ? "AIO_READ_ON" : "AIO_READ_FIRST");
    }

    /// <summary>The picture stands above the words, or at their left.</summary>
    private void Arrange()
    {
        if (_art == null || _words == null || _shade == null)
            return;
        bool isWide = SafeArea.IsLandscape;
        _art.Filling();
        _words.Filling(Look.Groups, Look.Groups, Look.Groups, Look.Groups);
        if (isWide)
            _art.Rect.AnchorMin = new(0, 0.42f);
        else
            (_art.Rect.AnchorMax, _words.Rect.AnchorMin) = (new(0.42f, 1), new(0.4f, 0));
        _portrait?.Middle = isWide ? 0.685f : 0.85f;            // the figure itself, where words come close to it
        _shade.From = isWide ? FillSide.Bottom : FillSide.Right;
        _words.Get<LayoutGroup>()!.Alignment = new(0, isWide ? 0 : 0.5f);
        _card?.Sized(height: isWide ? Height : TallHeight);
        Owner.Get<LayoutElement>()?.PreferredWidth = isWide ? Width : PageMargins.WholeLine;
    }
}
