namespace Corvelle;

/// <summary>
/// When something may be said that comes by itself. Whoever has news waits for one of these: too early, it lies behind something
/// else or is lost.
/// </summary>
internal static class ReadyForMessage
{
    /// <summary>The page can be seen: nothing loads, no popup wants to be read or answered, and no picture that was won to be looked at.</summary>
    public static bool OnPage() => !LoadingManager.Instance.IsLoading() && UI_InterfaceBackground.IsClear && UI_UnlockedImage.Instance is not { IsShown: true };

    /// <summary>The library is open, too, and a first visit's questions are answered.</summary>
    public static bool AtHome() => OnPage() && AIO_LoadProgression.IsReaderIn;

    /// <summary>No page, question or message lies over the story.</summary>
    public static bool OverStory() => NavigationService.Instance.CurrentUI == null;

    /// <summary>The story's line is there, too, and can be read.</summary>
    public static bool InStory() => OnPage() && OverStory() && HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null
        && !UI_TransitionPanel.Covers && UI_NewChapter.Instance is not { IsShown: true };

    /// <summary>
    /// The last message was read, and another one can come. A question may stay open, as it may wait for this. While the library's
    /// first page is still to come, keys would speak to that instead.
    /// </summary>
    public static bool AfterMessage() => UI_Alert.Instance is { IsShown: false } && !SceneService.Instance.IsLeaving
        && UI_EnergyPurchased.Instance is not { IsShown: true } && UI_ItemPurchased.Instance is not { IsShown: true }
        && (AIO_LoadProgression.Instance is not { IsDoneInitializing: true } || NavigationService.Instance.CurrentUI != null);
}
