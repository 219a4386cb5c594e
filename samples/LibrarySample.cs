using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>All that can be read, in plain rows: seasons with their chapters, then bonus stories. What is pressed asks, and opens.</summary>
internal sealed class LibrarySample : Sample
{
    private readonly SceneObject _shelves = Look.Column("Shelves", Look.Groups).At(Look.Margin, 48, 2016, 1180);

    public override SceneObject Build() => Screens.Root(
        _shelves,
        new SceneObject("Life") { Components = { new Life { Shelves = _shelves } } },
        UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template(), AIOLoading.Template());

    public override IEnumerator<Wait> Steps()
    {
        yield return Wait.Until(() => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        yield return Wait.RealSeconds(0.5);      // the covers come from files
        yield return Wait.Seconds(1);
        var season = (Season)Progression.Instance.GetBook(101)!;
        Check(season.Chapters is [{ IsUnlocked: true }, { IsUnlocked: false }, ..], "the first chapter is open, the second is not yet");
        yield return Picture("new reader");
        yield return Tap("101.1");
        yield return Wait.Seconds(0.6);
        Check(UI_Confirm.Instance!.IsShown, "it asks before it opens a chapter");
        yield return Picture("begin");
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        yield return Tap("101.2");
        yield return Wait.Seconds(0.6);
        Check(UI_Alert.Instance!.IsShown, "a locked chapter says why");
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
    }

    private static SceneObject Shelf(Universe universe)
    {
        var books = Look.Row("Books", Look.Between);
        foreach (var season in universe.GetAllGames().SelectMany(game => game.Seasons))
            books.Children.Add(SeasonCard(season, universe.TextColor));
        books.Children.Add(Look.Column("Bonus", Look.Tight,
            [.. universe.GetAllGames().SelectMany(game => game.VelamyStories.Concat(game.ExtraEventStories)).Select(BonusButton)]));
        return Look.Column(universe.MachineName, Look.Tight,
            Look.Text(universe.DisplayName, Look.SectionTitle with { Color = universe.TextColor }), books);
    }

    private static SceneObject SeasonCard(Season season, Color light)
    {
        var cover = new Picture();
        season.GetAsyncThumbnailVerticalListSprite(sprite => cover.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime));
        var chapters = Look.Row("Chapters", Look.Hair);
        foreach (var chapter in season.Chapters.Where(chapter => chapter.IsReleased))
        {
            var kind = chapter.IsUnlocked ? ButtonKind.Lit : ButtonKind.Plain;
            var button = Look.Button($"{season.ID}.{chapter.RelativeSeasonId}", () => chapter.ConfirmPlayChapter(), kind,
                words: new Label { Text = $"{chapter.RelativeSeasonId}" }).Sized(72, 64);
            button.Find("Face")!.Get<LayoutGroup>()!.Padding = default;
            chapters.Children.Add(button);
        }
        var first = season.LastChapterPlayed;
        return Look.Column($"{season.ID}", Look.Hair,
            Look.Card($"Cover {season.ID}", () => first?.Play(), light, Look.Awaited(cover)).Sized(232, 306),
            Look.Text(season.DisplaySubtitle ?? "", Look.Small with { MaxLines = 1, Wrap = false }).Sized(232, 34),
            chapters.Sized(height: 64)).Sized(232);
    }

    private static SceneObject BonusButton(SideStory story) => Look.Button(
        $"{story.ID}", () => story.ConfirmPlay(null, null), story.IsUnlocked ? ButtonKind.Lit : ButtonKind.Plain,
        words: new Label { Text = story.DisplayName }).Sized(440, 72);

    /// <summary>The home's own controller does the work, with a game server of the sample's.</summary>
    private sealed class Life : Component
    {
        private readonly AIO_LoadProgression _home = new();
        private GameServer? _server;

        public required SceneObject Shelves { get; init; }

        protected override void OnCreate()
        {
            string data = DataFolder.Instance.Root;
            _server = GameServer.Start(new ServerOptions { DataFolder = data });
            App.Ask(_server.Address, data);
            AppScenes.Define();
            _home.OnPlayerConnectedEvent += Fill;
            Scenes.Instance.Survivors.Add(VantorPlatformMain.Template());
            Owner.Children.Add(new SceneObject("Home") { Components = { _home } });
        }

        protected override void OnDestroy() => _server?.Dispose();

        private void Fill()
        {
            foreach (var old in Shelves.Children.ToArray())
                old.Destroy();
            foreach (var universe in Progression.Instance.GetAllUniverses()!)
                Shelves.Children.Add(Shelf(universe));
        }
    }
}
