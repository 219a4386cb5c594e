using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens a side story, which has one chapter.</summary>
internal sealed class SideStoryLaunch(SideStory sideStory, bool reset) : StoryLaunch(sideStory, reset)
{
    protected override AbstractBook Book => sideStory;

    protected override int ChapterNumber => 1;

    protected override int PrefetchedChapter => 1;

    protected override async Steps StartBook(Json answer)
    {
        await OpenScene(answer);
        sideStory.SendTrackingEventSideStoryStart();
    }

    /// <summary>They come from the story that the heroine is from. Without them the reader still gets on.</summary>
    protected override async Steps GetTokens(string jid, Action<bool> callback)
    {
        callback(true);
        var profile = SavesManager.Instance.GetCurrentActiveProfile();
        if (profile == null || sideStory.MainCharacter.UserCanModifyToken || sideStory.MainCharacter.TargetBook is not { } source
            || profile.GetTokens(source).Count > 0)
        {
            return;
        }
        string? player = null;
        profile.GetGameInfos(source, save => player = save is { jid: not "" } ? save.jid : SavesManager.Instance.GetSaveId());
        await Wait.Until(() => player != null);
        await AskTokens(source, player!, answer =>
        {
            if (answer is { Count: > 0 })
                profile.SetTokens(source, Json.Parse(answer["token"].Text, "The answer to connect, token"));
            else if (answer != null)
                LogManager.Instance.Log(nameof(SideStory), LogLevel.ERROR, "Cannot connect to the main story to retrieve tokens", source.MachineName);
        });
    }
}
