using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens a side story, which has a single chapter.</summary>
internal sealed class SideStoryLaunch(SideStory sideStory, bool reset) : StoryLaunch(sideStory, reset)
{
    protected override AbstractBook Book => sideStory;

    protected override int ChapterNumber => 1;

    protected override int PrefetchedChapter => 1;

    protected override async Coroutine StartBook(Json answer)
    {
        // If the reader left before naming the heroine, she is asked again.
        if (SavesManager.Instance.GetCurrentActiveProfile()?.GetToken(sideStory.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME) == "")
            sideStory.DoNeedInputTokenFromPlayer = true;
        await OpenScene(answer);
        sideStory.SendTrackingEventSideStoryStart();
    }

    /// <summary>Requests the names from the book of the heroine. The story is opened even if that fails.</summary>
    protected override async Coroutine<bool> GetTokens(string jid)
    {
        var profile = SavesManager.Instance.GetCurrentActiveProfile();
        if (profile == null || sideStory.MainCharacter.TargetBook is not { } source || profile.GetTokens(source).Count > 0)
            return true;
        string player = await profile.FetchGameInfos(source) is { jid: not "" } save ? save.jid : SavesManager.Instance.GetSaveId();
        if (await ConnectAnswer.Ask(player, source) is { } answer)
            profile.SetTokens(source, answer.Names);
        else
            Log.Error("Cannot connect to the main story to retrieve tokens", source.MachineName, source: nameof(SideStory));
        return true;
    }
}
