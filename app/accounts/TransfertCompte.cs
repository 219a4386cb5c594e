using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the id of the current save, which readers know as its code, and opens a mail that contains it.</summary>
internal sealed class TransfertCompte : Component
{
    internal readonly Label MyCode = new() { Style = Theme.Body with { Alignment = Theme.Centered } };

    public static SceneObject Template()
    {
        var transfer = new TransfertCompte();
        return Popup.Panel(IconName.Device,
            Theme.Text("", Theme.SectionTitle with { Alignment = Theme.Centered }).Localized("VOTRE_CODE"), Theme.Text(transfer.MyCode, "Code"),
            Theme.Buttons(
                Theme.IconButton("Mail", IconName.Share, transfer.AutoEmail, ButtonKind.Primary, Theme.ButtonHeight),
                Theme.IconButton("Join", IconName.Turn, transfer.Fusion, size: Theme.ButtonHeight))).With(transfer);
    }

    public void AutoEmail()
    {
        string words = i18n.Translate("VOTRE_CODE").Replace(" ", "%20");
        string address = $"mailto:?subject={Config.AppName}&body=({Config.AppName}%20{ConfigSettings.Settings.bundleID})%0a{words}%20:%20{SavesManager.Instance._currentSaveId}%0a";
        Log.Debug("Open a mail with the save's code");
        UrlOpener.Instance.Open(address);
    }

    public void Fusion() => UI_Confirm.Instance?.Display(null, i18n.Translate("CONFIRM_FUSION_COMPTE"));

    protected override void OnFirstFrame() => MyCode.Text = SavesManager.Instance._currentSaveId;
}
