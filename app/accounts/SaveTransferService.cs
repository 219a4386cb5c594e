namespace Corvelle;

/// <summary>Takes a save from an app with one game into the app with all of them.</summary>
internal static class SaveTransferService
{
    public enum StandaloneSyncStatus { No_Player_Id_Found, Player_Id_Not_Synced, Player_Id_Synced }

    /// <summary>How far this device's save is known to the other app.</summary>
    public static StandaloneSyncStatus StandaloneSynchronizationStatus => SavesManager.Instance._currentSaveId == ""
        ? StandaloneSyncStatus.No_Player_Id_Found
        : StandaloneSyncStatus.Player_Id_Not_Synced;

    /// <summary>Where the other app is to be had.</summary>
    public static string AIO_STORE_URL => AppVersion.StorePage(ConfigSettingsAsset.MultiStory().bundleID);
}
