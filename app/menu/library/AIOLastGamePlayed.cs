/*
 * Shows one season on a card with its picture, names, progress and energy, and a button to read
 * on. Build creates the parts, and Arrange places them for the orientation of the window, at
 * creation and again after an accessibility change. UpdateUI picks the season, either the one
 * played last or a fallback from UpdateUINoGame, and keeps it in _season. UpdateUIWithGame fills
 * the card from that field, and PlayGame reads it at a click.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Continues the story that was read last. If the reader hasn't read anything yet, offers a story to begin with.</summary>
internal sealed class AIOLastGamePlayed : AIOAbstractSection
{
    /// <summary>
    /// TallHeight is the portrait height and the smaller one, 320 against 544, because picture and
    /// text stand side by side there.
    /// </summary>
    private const float Width = 624, Height = 544, TallHeight = 320;

    internal readonly Picture _backgroundImage = new();
    internal AIOUniverseLogo? _universeLogo;
    internal readonly Label _gameTitleLabel = new() { Style = Theme.SectionTitle with { MaxLines = 1 } };
    internal readonly Label _seasonLabel = new() { Style = Theme.Note };
    internal readonly Label _chapterLabel = new() { Style = Theme.Note };
    internal AIOProgressBar _progressBar = null!;

    /// <summary>The chapter's name; hidden if the reader hasn't read anything yet.</summary>
    internal SceneObject _lastGamePlayedObject = null!;
    internal AIOEnergyPin _energyPin = null!;

    /// <summary>The text of the button.</summary>
    internal readonly Label _playLabel = new();

    /// <summary>The icon of the button; shown if the button opens a chapter.</summary>
    internal Icon _playSign = null!;

    /// <summary>The picture. Its position depends on the orientation of the window, like those of the next parts.</summary>
    internal SceneObject _art = null!;
    internal Portrait _portrait = null!;
    internal readonly Shade _shade = new() { Color = Theme.Saltlight.Paper, Deepest = 1 };
    internal SceneObject _words = null!;
    internal SceneObject _card = null!;
    internal CardGlow _light = null!;

    /// <summary>
    /// The season on the card, played last or chosen as a fallback. Null until one is found;
    /// UpdateUIWithGame must not run before that.
    /// </summary>
    private Season? _season;

    public static SceneObject Template() => new AIOLastGamePlayed().Build();

    public override void UpdateUI()
    {
        base.UpdateUI();
        // A season chosen earlier is kept, so a refresh doesn't draw another random story.
        if (_season != null)
            UpdateUIWithGame();
        else if ((_season = Progression.Instance.GetLastPlayedSeason()) is { LastChapterPlayedTimeStamp: > 0 })
            UpdateUIWithGame();
        else
        {
            UpdateUINoGame();
            _lastGamePlayedObject.Active = false;
        }
    }

    public void UpdateUINoGame()
    {
        Log.Debug("Last Game Played", "There is no last game played");
        // UpdateUI assigns the season before it tests the time stamp, so one with a stamp of 0 may
        // still be here.
        _season = null;
        var progression = Progression.Instance;
        // Only the part before the first underscore names the game: "abc_2" gives "abc". An empty
        // setting splits into one empty string, for which the lookup is skipped.
        string chosen = AIOLibrary.Json["continue_reading_default"].AsText().Split('_')[0];
        var game = chosen == "" ? null : progression.GetGame(chosen);
        // Reached with a value only if the configured game was found; otherwise a random released
        // game takes its place.
        game ??= GetARandomReleasedGame(progression.GetAllGames() ?? []);
        _season = game?.Seasons.FirstOrDefault();
        // Hides the whole section if there is no season at all. The same line shows it again when
        // a later call finds one.
        _isDisplayable = Owner.Active = _season != null;
        if (_season != null)
            UpdateUIWithGame();
    }

    /// <summary>
    /// Gives null if no game is released. The upper bound of Next is exclusive, so three released
    /// games give an index from 0 to 2.
    /// </summary>
    public static Game? GetARandomReleasedGame(IReadOnlyList<Game> games)
    {
        Game[] released = [.. games.Where(static game => game.IsReleased)];
        return released.Length == 0 ? null : released[Random.Shared.Next(released.Length)];
    }

    public void UpdateUIWithGame()
    {
        var season = _season!;
        _backgroundImage.Expect(season.GetAsyncHeaderSprite, sprite =>
        {
            // Without a sprite the picture, its glow and the light of the room stay as they are.
            if (sprite == null)
                return;
            _backgroundImage.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            _light.ShineLike(sprite);
            AIOAbstractPage.LightRoom(this, sprite);
        });
        _universeLogo?.SetUniverse(season.Game.Universe);
        OnLocalizeEventHandler();
        _progressBar.SetProgress(season.ProgressionPercent);
        // Also subscribes the pin to the season, so its icon follows later changes of state
        // without another update here.
        _energyPin.SetBook(season);
    }

    /// <summary>Continues with the chapter. If that isn't released yet, opens the season's page instead, where the reader sees what comes next.</summary>
    public void PlayGame()
    {
        // The pattern matches only if a chapter exists and isn't released. A missing season or
        // chapter goes to the other branch, where the null checks catch it.
        if (_season is { LastChapterPlayed.IsReleased: false } season)
            AIOGameOverview.Instance?.Open(AIOGameOverview.For(season));
        else
            _season?.LastChapterPlayed?.ConfirmPlayChapter();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Arrange uses the objects that Build assigns, so Build has to run before this.
        Arrange();
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    protected override void OnLocalizeEventHandler()
    {
        if (_season == null)
            return;
        _gameTitleLabel.Text = _season.Game.DisplayName;
        _seasonLabel.Text = _season.DisplayName;
        if (_season.LastChapterPlayed is { } chapter)
            _chapterLabel.Text = chapter.DisplayName;
        // A missing chapter doesn't match the pattern, so the icon is shown in that case too.
        _playSign.Owner.Active = _season.LastChapterPlayed is not { IsReleased: false };
        // The order of the cases matters. An unreleased chapter comes first, in line with
        // PlayGame, which then opens the season's page; a completed one offers a reset. Only the
        // rest, a missing chapter included, depends on whether the season is in progress.
        _playLabel.Text = i18n.Translate(_season.LastChapterPlayed switch
        {
            { IsReleased: false } => "SEE_STORY",
            { IsCompleted: true } => "CHAPTER_RESET",
            _ => _season.IsInProgress ? "AIO_READ_ON" : "AIO_READ_FIRST",
        });
    }

    /// <summary>Places the picture above the text in landscape, and left of it in portrait.</summary>
    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        // Both areas are first spread over the card again, because each orientation narrows
        // different anchors. Without this, a change of orientation would leave the anchors of the
        // former one in place.
        _art.Filling();
        _words.Filling(Theme.GroupGap, Theme.GroupGap, Theme.GroupGap, Theme.GroupGap);
        if (isWide)
            _art.Rect.AnchorMin = new(0, 0.42f);
        else
        {
            // The two areas overlap slightly. On a card 600 wide the picture ends at 252, while
            // the area of the words starts at 240, before its margin.
            _art.Rect.AnchorMax = new(0.42f, 1);
            _words.Rect.AnchorMin = new(0.4f, 0);
        }
        _portrait.Middle = isWide ? 0.685f : 0.85f;            // in portrait the figure has to be centred, because the text is close to it
        _shade.From = isWide ? FillSide.Bottom : FillSide.Right;
        _words.Arranged(alignment: new(0, isWide ? 0 : 0.5f));
        _card.Sized(height: isWide ? Height : TallHeight);
    }

    private SceneObject Build()
    {
        _art = Theme.PictureWithPlaceholder(_backgroundImage).With(new Mask());
        // The picture needs an Owner here, which it has once PictureWithPlaceholder has put it
        // into an object.
        _backgroundImage.Owner.Components.Add(_portrait = new Portrait(_backgroundImage));
        _art.Children.Add(new SceneObject("Shade") { Components = { _shade } }.Filling());
        var (pin, bar) = (AIOEnergyPin.Template(), AIOProgressBar.Template());
        _energyPin = pin.Get<AIOEnergyPin>()!;
        _progressBar = bar.Get<AIOProgressBar>()!;
        _lastGamePlayedObject = Theme.Row("Chapter", Theme.TinyGap, Theme.Text("·", Theme.Note), Theme.Text(_chapterLabel, "Chapter"));
        var play = Theme.Button("Continue", PlayGame, ButtonKind.Primary, IconName.Play, _playLabel);
        // Taken from the finished button, so that OnLocalizeEventHandler can hide the icon through
        // its Owner.
        _playSign = play.GetBelow<Icon>().First();
        _words = Theme.Column("Words", Theme.TinyGap,
            Theme.Text(_gameTitleLabel, "Title"), Theme.Row("Place", Theme.TinyGap, Theme.Text(_seasonLabel, "Season"), _lastGamePlayedObject),
            new SceneObject("Progress") { Components = { new LayoutGroup { Widths = ChildSize.Fit, Padding = new(0, Theme.SmallGap) } }, Children = { bar } },
            play).Arranged(alignment: new(0));
        // A click on the card does the same as the button. The pin has a button of its own, which
        // opens the tooltip instead.
        _card = Theme.Card("Card", PlayGame, Color.Black, _art, _words.Filling(Theme.GroupGap, Theme.GroupGap, Theme.GroupGap, Theme.GroupGap), pin);
        _light = _card.GetBelow<CardGlow>().First();
        pin.FromPoint(new(1), new(Theme.SmallHeight), new(-Theme.TinyGap));
        return PageMargins.Section("LastGamePlayed", this, Width, _card);
    }
}
