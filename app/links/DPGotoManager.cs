using Corvelle.Engine;

namespace Corvelle;

/// <summary>Follows links to a place in the app ("goto?") as soon as it can be opened. For a link with a save, leads out of a story to the library.</summary>
internal sealed partial class DPGotoManager : IStartable
{
    private const string Beginning = "goto?";

    /// <summary>After this number of frames without loading, it is assumed that nothing more will be loaded.</summary>
    private const int CalmFrames = 3;

    private string _url = "";

    public static DPGotoManager Instance => Services.Get<DPGotoManager>();

    public void Start() => DeepLinkingService.Instance.Register(DeepLinkReceived);

    public void DeepLinkReceived(string code)
    {
        if (SaveTransferService.IsSave(code) && ConfigSettings.Settings.aioBuild && SceneService.GetCurrentSceneType() == SceneType.GAME)
            VantorRoutineHost.Start(ReachHome(isInStory: true));
        if (!code.StartsWith(Beginning, StringComparison.Ordinal))
            return;
        _url = code;
        VantorRoutineHost.Start(ExecuteGotoLink(code[Beginning.Length..]));
    }

    public async Coroutine ExecuteGotoLink(string gotoInfos)
    {
        var infos = DecodeGotoInfos(gotoInfos);
        bool isInStory = SceneService.GetCurrentSceneType() == SceneType.GAME, isForShop = infos.destination == "shop";
        if (!ConfigSettings.Settings.aioBuild)
            await Wait.Until(() => isInStory || Accueil.Instance != null);
        else if (!(isInStory && isForShop) && !await ReachHome(isInStory))
            return;
        if (ConfigSettings.Settings.aioBuild || isForShop)
            await BecomeCalm();
        DoGoto(infos);
    }

    public void TrackDeeplink() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.DEEPLINK, new()
    {
        ["type"] = "goTo",
        ["detail"] = "null",
        ["url"] = _url,
    });

    /// <summary>Logs why a link can't be followed. Test builds also show a message.</summary>
    public static void DebugLog(string category, string log)
    {
        if (ConfigSettings.Settings.testBuild)
            UI_Alert.StaticDisplay(null, log);
        Log.Error(category, log);
    }

    /// <summary>Waits until the library is open and a first visit is over. In a story, the reader is first asked whether to leave it.</summary>
    /// <returns>False if the reader stays in the story, or has left it without answering.</returns>
    private static async Coroutine<bool> ReachHome(bool isInStory)
    {
        if (isInStory)
        {
            if (!await AskToLeave())
                return false;
            SceneService.Instance.LoadScene(SceneType.HOME, null);
            await Wait.Until(static () => AIOLibrary.Instance is { IsShown: true });
        }
        await Wait.Until(static () => AIO_LoadProgression.IsReaderIn);
        return true;
    }

    private static async Coroutine<bool> AskToLeave()
    {
        bool? leaves = null;
        UI_Confirm.Instance?.Display(() => leaves = true, () => leaves = false, i18n.Translate("AIO_EXIT_GAME"));
        // If the home scene was loaded meanwhile, the question has disappeared with the old scene and will never be answered.
        await Wait.Until(() => leaves != null || SceneService.GetCurrentSceneType() == SceneType.HOME);
        return leaves == true;
    }

    private static async Coroutine BecomeCalm()
    {
        for (int calm = 0; calm < CalmFrames; calm = LoadingManager.Instance.IsLoading() ? 0 : calm + 1)
            await Wait.Frame;
    }
}
