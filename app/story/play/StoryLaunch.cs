using System.Diagnostics.CodeAnalysis;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Opens a story: makes its book the current one, gets what must be known before the first line, tells the game server,
/// and brings up the game scene. A new launch stops the one before as long as the server hasn't answered that one.
/// </summary>
internal abstract class StoryLaunch(AbstractBook story, bool reset)
{
    /// <summary>Seconds; a cover that only flashes is worse than none.</summary>
    private const double ShortestCover = 0.5;

    private static readonly PerRun<Routine?> _last = new(static () => null);

    /// <summary>What was being read; nothing in the menus.</summary>
    private (AbstractBook? Book, int Story, MainCharacter? Heroine, ProgressionValues Place) _before;

    protected static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    protected bool IsReset => reset;

    /// <summary>The book that is opened for it: the server keeps the place there.</summary>
    protected abstract AbstractBook Book { get; }

    /// <summary>As the server counts.</summary>
    protected abstract int ChapterNumber { get; }

    /// <summary>Within the book, for what is fetched ahead.</summary>
    protected abstract int PrefetchedChapter { get; }

    public void Start()
    {
        VantorRoutineHost.Stop(_last.Value);
        var progression = Progression.Instance;
        _before = (progression.CurrentBook, Progression.GetCurrentStory(), progression.MainCharacter, progression.ProgressionValues);
        Progression.SetCurrentStory(story is SideStory side ? side.Index : 0, reload: false);
        _last.Value = VantorRoutineHost.Start(Teleport());
    }

    /// <summary>The server has opened the story.</summary>
    protected abstract Coroutine StartBook(Json answer);

    /// <summary>Gets the typed names that the first line may need. False when the story can't begin without them.</summary>
    protected abstract Coroutine<bool> GetTokens(string jid);

    /// <summary>Tells the reader, who is then where she was before.</summary>
    protected virtual void Fail(string? testBuildNotes = null)
    {
        Leave();
        UI_Alert.StaticDisplay(null, ServerKeeper.Explain(testBuildNotes));
    }

    /// <summary>The story won't open. Who has left another one for it goes on there.</summary>
    protected virtual void Leave()
    {
        Cover.SetPalette(Theme.Palette);
        var progression = Progression.Instance;
        progression.SetCurrentBook(_before.Book);
        Progression.SetCurrentStory(_before.Story, reload: false);
        progression.MainCharacter = _before.Heroine;
        progression.SetCurrentProgressionValues(_before.Place);
        ConfigSettings.Settings.Host = _before.Book?.BaseURL;
    }

    /// <summary>Changes to the game scene under the picture of the game.</summary>
    /// <param name="answer">Goes to the story player there; none when it asks the server itself.</param>
    protected static async Coroutine OpenScene(Json? answer)
    {
        if (IsMultiStory)
            SceneService.Instance.LoadScene(SceneType.GAME, null);
        await Wait.Until(() => UI_TransitionPanel.Instance != null);
        UI_TransitionPanel.Instance?.FadeIn(null);
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeAfterIn);
        if (answer != null)
            HistoireGoogleFU.GetInstance()?.SetANewPhrase(answer);
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeBeforeOut);
        UI_TransitionPanel.Instance?.FadeInAndOut(UI_TransitionPanel.DefaultTimeBeforeOut, null);
    }

    private async Coroutine Teleport()
    {
        Progression.Instance.SetCurrentBook(Book);
        Cover.SetPalette(Theme.Of(story.BookGame.Universe.MachineName));
        using var cover = LoadingManager.Instance.Cover();
        if (story.BookGame.Universe.Assets is { } assets)
            await assets.SetAssetsToSpriteLinker();
        double earliest = Clock.Seconds + ShortestCover;
        string jid = await FindPlayer();
        if (jid == "")
        {
            string note = story.IsHostBook
                ? $"JID for this BookID couldn't be created : {story.ID}"
                : $"JID for this GameID couldn't be created : {story.BookGame.ID}";
            Log.Error(note, source: GetType().Name);
            Fail(note);
            return;
        }
        if (IsMultiStory)
        {
            if (!await GetTokens(jid))
            {
                Fail();
                return;
            }
            if (!await Book.UpdateCDNWithHash())
            {
                Leave();                         // the reader has been told
                return;
            }
        }
        ConfigSettings.Settings.Host = Book.BaseURL;
        VantorRoutineHost.Start(CDNBookAssetsOrderActivator.Instance.ActivateChapter(story.ID, PrefetchedChapter));
        if (IsMultiStory && earliest > Clock.Seconds)
            await Wait.RealSeconds(earliest - Clock.Seconds);

        UI_Chapters.Instance?.Hide();
        var answer = await AskServer(jid);
        if (!IsOpened(answer))
        {
            bool isRenewed = answer != null && await RenewLibrary();
            cover.Dispose();
            if (!isRenewed)
                Fail();
            return;
        }
        VantorRoutineHost.Start(StartBook(answer));
        await Wait.Seconds(Theme.ArriveTime);     // until the next cover is closed
    }

    /// <summary>The library may show more than the server knows, as when that has lost its players.</summary>
    /// <returns>Whether it shows something else now.</returns>
    private async Coroutine<bool> RenewLibrary()
    {
        if (AIO_LoadProgression.Instance is not { } library)
            return false;
        Leave();                                 // what she has in all is asked for, not in this book
        return await library.Refresh();
    }

    /// <summary>Opens the story on the server, which answers with the screen where the reader is in it.</summary>
    protected Coroutine<Json?> AskServer(string jid) => GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, MakeForm(jid));

    /// <summary>Without an answer, or when that refuses her, it stays shut.</summary>
    protected static bool IsOpened([NotNullWhen(true)] Json? answer) => answer != null && answer["reload"].Int != 1 && answer["ok"].Text != "0";

    protected async Coroutine<string> FindPlayer()
    {
        var saves = SavesManager.Instance;
        return IsMultiStory && saves.GetCurrentActiveProfile() is { } profile
            ? (await profile.FetchGameInfos(Book.HostBook))?.jid ?? ""
            : saves.GetSaveId();
    }

    private RequestForm MakeForm(string jid)
    {
        var form = new RequestForm { ["chapitre"] = $"{ChapterNumber}", ["lg"] = Book.StoryTranslation.GetCurrentTranslation(), ["id"] = jid };
        if (Progression.GetCurrentStory() is > 0 and var side)
            form["story"] = $"{side}";
        if (reset)
            form["reset"] = "1";
        return form;
    }
}
