using Corvelle.Engine;

namespace Corvelle;

/// <summary>Offers at the home to take the save over into the library, as long as there is one that isn't there yet.</summary>
internal sealed class SaveTransferWidget : VantorUI
{
    private const double BetweenLooks = 1;

    internal Routine? updateRoutine;

    protected override bool IsPart => true;

    private static bool IsOfUse =>
        SaveTransferService.StandaloneSynchronizationStatus != SaveTransferService.StandaloneSyncStatus.Player_Id_Synced
        && ConfigSettings.Settings.enableSaveTransfer && Progression.Instance.CurrentBook != null && SavesManager.Instance._currentSaveId != "";

    public static SceneObject Template() =>
        Theme.Button(nameof(SaveTransferWidget), static () => UI_SaveTransferStories.Instance?.Show(), icon: IconName.Leave).Localized("SAVE_TRANSFER_TITLE")
            .With(new SaveTransferWidget());

    public void UpdateStatus() => Owner.Active = IsOfUse;

    protected override void OnCreate()
    {
        base.OnCreate();
        SavesManager.Instance.onSwitchActiveProfile += UpdateStatus;
        WhenDestroyed(() => SavesManager.Instance.onSwitchActiveProfile -= UpdateStatus);
        SaveTransferService.OnStandaloneSyncChangeToAioEvent += UpdateStatus;
        WhenDestroyed(() => SaveTransferService.OnStandaloneSyncChangeToAioEvent -= UpdateStatus);
        updateRoutine = VantorRoutineHost.Start(UpdateAfter());      // its own would end when the button is switched off
        WhenDestroyed(() => VantorRoutineHost.Stop(updateRoutine));
    }

    private async Coroutine UpdateAfter()
    {
        UpdateStatus();
        while (Progression.Instance.CurrentBook == null)
            await Wait.Seconds(BetweenLooks);
        UpdateStatus();
    }
}
