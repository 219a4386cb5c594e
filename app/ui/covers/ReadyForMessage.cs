namespace Corvelle;

/// <summary>
/// Conditions to wait for before showing a message that the reader hasn't asked for. Shown too early, it would be covered by
/// something else or lost.
/// </summary>
internal static class ReadyForMessage
{
    /// <summary>The page is visible: nothing is loading, no popup is open, and no new picture is being shown.</summary>
    public static bool OnPage() => !LoadingManager.Instance.IsLoading() && UI_InterfaceBackground.IsClear && UI_UnlockedImage.Instance is not { IsShown: true };

    /// <summary>As <see cref="OnPage"/>; in addition the library is open, and the questions of the first visit are answered.</summary>
    public static bool AtHome() => OnPage() && AIO_LoadProgression.IsReaderIn;

    /// <summary>No page, question or message lies over the story. The debug menu doesn't count, because it is beside the story.</summary>
    public static bool OverStory() => NavigationService.Instance.CurrentFrame?.HistoryList.Any(static entry => entry.UI is not DebugWindow) != true;

    /// <summary>As <see cref="OnPage"/> and <see cref="OverStory"/>; in addition a line of the story is visible.</summary>
    public static bool InStory() => OnPage() && OverStory() && HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null
        && !UI_TransitionPanel.Covers && UI_NewChapter.Instance is not { IsShown: true };

    /// <summary>
    /// The last message was closed, and another one can be shown. A question may still be open, because it may be waiting for this.
    /// False while the library's first page is about to open, because the page would take the keys from the message.
    /// </summary>
    public static bool AfterMessage() => UI_Alert.Instance is { IsShown: false } && !SceneService.Instance.IsLeaving
        && UI_EnergyPurchased.Instance is not { IsShown: true } && UI_ItemPurchased.Instance is not { IsShown: true }
        && (AIO_LoadProgression.Instance is not { IsDoneInitializing: true } || NavigationService.Instance.CurrentUI != null);
}
