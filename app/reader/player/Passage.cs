using Corvelle.Engine;

namespace Corvelle;

/// <summary>The transitions between two scenes and between two chapters.</summary>
internal static class Passage
{
    /// <summary>From this chapter of a season on, an ad may be shown between chapters.</summary>
    private const int FirstChapterWithAds = 3;

    /// <summary>Seconds until the next place starts to fade in.</summary>
    private const double PauseTime = 2.5 - StoryPlace.Breath;

    /// <summary>Covers the stage for a pause. The cover goes when the next line is shown.</summary>
    public static async Coroutine Pause()
    {
        UI_Loader.Instance?.Hide();
        UI_TransitionScene.Instance?.Show();
        await Wait.Seconds(PauseTime);
        Texture.FreeUnused();
    }

    /// <param name="chapter">The new one.</param>
    public static async Coroutine ToChapter(Chapter chapter)
    {
        if (chapter.RelativeSeasonId >= FirstChapterWithAds)
            TrackingSpooler.Instance.TrackIVAd(AdsSetupContent.SETUP_IV_CHAPTEREND, nameof(HistoireGoogleFU));
        if (!ConfigSettings.Settings.aioBuild && chapter.AbsoluteConfigId >= 2)
            OfferAccount();
        UI_Loader.Instance?.Hide();
        if (UI_NewChapter.Instance is { } card)
        {
            card.SetChapter(chapter);
            card.Show();
        }
        Texture.FreeUnused();
        await Wait.Seconds(1);
    }

    /// <summary>Offers to sign in, which protects the save. The story goes on without awaiting the answer.</summary>
    private static void OfferAccount()
    {
        // Read from the store directly, as this setting belongs to the device and not to a save.
        var store = PreferenceStore.Instance;
        if (Config.GetInstance() is not { FBConnectAvailable: true } || FBLinker.Instance.GetUserId() != null || AppleSignInManager.Instance.IsLogged()
            || store.GetInt(VantorPrefs.PLAYER_DONT_ASK_CONNECT) == 1)
            return;
        void Connect() => UI_Settings.Instance?.ShowAccount();
        UI_Confirm.Instance?.Display(
            Connect,
            () => UI_PopupChoice.Instance?.Display(
                null, Connect, () => store.Set(VantorPrefs.PLAYER_DONT_ASK_CONNECT, 1),
                i18n.Translate("EXPLI_CONNECTION_CONFIRM"), i18n.Translate("OUI"), i18n.Translate("CONNECT"), i18n.Translate("DONT_ASK")),
            i18n.Translate("EXPLI_CONNECTION"), i18n.Translate("CONNECT"), i18n.Translate("CHAPTER_CONTINUE"));
    }
}
