using Corvelle.Engine;

namespace Corvelle;

/// <summary>The home screen's button that transfers the save to the multi-story app. Hidden if there is no save or it was transferred already.</summary>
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
        updateRoutine = VantorRoutineHost.Start(UpdateAfter());      // not a routine of this component, as that would end when the button is deactivated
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
