/*
 * Shows the popup for choosing a save three times: with two saves, with only the incoming one, and
 * with two again in a tall window. All three use the same popup and pass the same list as the
 * receiver of the answer. The first two rounds are closed by confirming and by Escape, and the
 * list is then compared with the expected answers. The third is only for a picture.
 */
using Corvelle.Engine;
using GameSaveTransfer = Corvelle.SavesManager.Profile.GameSaveTransfer;

namespace Corvelle.Samples;

/// <summary>The popup for a save from the single-story app. The reader chooses between it and the local one, if there is one.</summary>
internal sealed class MergeSample : Sample
{
    /// <summary>
    /// Both saves have the same id and season but stand at chapters 4 and 2, so the popup has a
    /// real difference to show.
    /// </summary>
    private readonly GameSaveTransfer _incoming = new() { id = 1, jid = "b", season = 1, season_chapter = 4, secret_scenes = 1, vly = 1, bonus_energy = 5 };
    private readonly GameSaveTransfer _local = new() { id = 1, jid = "a", season = 1, season_chapter = 2, vly = 1 };
    /// <summary>
    /// The entries can be null, because closing without a choice is an answer too.
    /// </summary>
    private readonly List<GameSaveTransfer?> _answers = [];

    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), AIOSaveTransferMergePopup.Template(), UI_Alert.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(1);
        var popup = AIOSaveTransferMergePopup.Instance!;
        popup.Show(_local, _incoming, _answers.Add);
        await Wait.Seconds(1);
        await Picture("two");
        Check(!popup._validateButton.Owner.Active, "the button to confirm is hidden until a save is chosen");
        await Tap("Incoming");
        await Wait.Seconds(0.5);
        await Picture("chosen");
        await Tap("Validate");
        await Wait.Seconds(0.6);

        // Null means that there is no local save, so nothing has to be tapped before the check.
        popup.Show(null, _incoming, _answers.Add);
        await Wait.Seconds(1);
        await Picture("one");
        Check(popup._distantGameSaveItem.IsSelected && popup._validateButton.Owner.Active, "a single save is already chosen, and can be confirmed");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // The comparison covers number and order: a callback that ran twice would leave three
        // entries and fail. It has to come before the third round, which passes the same list.
        Check(_answers.SequenceEqual([_incoming, null]), "the callback is called once each time: with the chosen save, then with null for Escape");

        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1);
        popup.Show(_local, _incoming, _answers.Add);
        await Wait.Seconds(1);
        await Tap("Local");
        await Wait.Seconds(0.5);
        await Picture("tall");
        // Closes the popup from code, without confirming the save that was tapped.
        popup.Hide();
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1);
    }
}
