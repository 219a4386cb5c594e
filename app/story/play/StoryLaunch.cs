using System.Diagnostics.CodeAnalysis;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Opens a story: makes its book the current one, loads what the first line needs, opens the chapter on the game server,
/// and loads the game scene. A new launch cancels the previous one unless the server has already responded.
/// </summary>
internal abstract class StoryLaunch(AbstractBook story, bool reset)
{
    /// <summary>Minimal seconds for which the loading cover is shown, as a short flash would be irritating.</summary>
    private const double ShortestCover = 0.5;

    private static readonly PerRun<Routine?> _last = new(static () => null);

    /// <summary>The book and position before the launch, to restore when it fails. Empty in the menus.</summary>
    private (AbstractBook? Book, int Story, MainCharacter? Heroine, ProgressionValues Place) _before;

    protected static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    protected bool IsReset => reset;

    /// <summary>The host book, under which the server stores the position.</summary>
    protected abstract AbstractBook Book { get; }

    /// <summary>The chapter's number on the server.</summary>
    protected abstract int ChapterNumber { get; }

    /// <summary>The chapter's number within the book, for which contents are prefetched.</summary>
    protected abstract int PrefetchedChapter { get; }

    public void Start()
    {
        VantorRoutineHost.Stop(_last.Value);
        var progression = Progression.Instance;
        // In the menus, a current book can only be that of the launch that this one replaces.
        if (HistoireGoogleFU.GetInstance() != null)
            _before = (progression.CurrentBook, Progression.GetCurrentStory(), progression.MainCharacter, progression.ProgressionValues);
        Progression.SetCurrentStory(story is SideStory side ? side.Index : 0, reload: false);
        _last.Value = VantorRoutineHost.Start(Teleport());
    }

    /// <summary>Called when the server has opened the story.</summary>
    protected abstract Coroutine StartBook(Json answer);

    /// <summary>Loads the typed names that the first line may need. Returns false if the story can't be opened without them.</summary>
    protected abstract Coroutine<bool> GetTokens(string jid);

    /// <summary>Returns to where the reader was, and shows an error.</summary>
    protected virtual void Fail(string? testBuildNotes = null)
    {
        Leave();
        UI_Alert.StaticDisplay(null, ServerKeeper.Explain(testBuildNotes));
    }

    /// <summary>Restores the book and position from before the launch.</summary>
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

    /// <summary>Loads the game scene, covered by the title picture of the game.</summary>
    /// <param name="answer">The first screen, for the story player; null if the player requests it.</param>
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
                Leave();                         // the reader has already been told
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
        await Wait.Seconds(Theme.ArriveTime);     // until the next cover, a dark screen or a title, has faded in
    }

    /// <summary>Refreshes the library if it shows progress that the server no longer has, for instance because its players' file was lost.</summary>
    /// <returns>Whether the library has changed.</returns>
    private async Coroutine<bool> RenewLibrary()
    {
        if (AIO_LoadProgression.Instance is not { } library)
            return false;
        Leave();                                 // the progress of all books is requested, so none may be the current one
        return await library.Refresh();
    }

    /// <summary>Opens the story on the server, which answers with the reader's current screen.</summary>
    protected Coroutine<Json?> AskServer(string jid) => GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, MakeForm(jid));

    /// <summary>Whether the server has opened the story.</summary>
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
