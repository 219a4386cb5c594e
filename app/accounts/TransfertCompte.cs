using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the save's code, and writes a mail with it.</summary>
internal sealed class TransfertCompte : Component
{
    internal readonly Label MyCode = new() { Style = Look.Body with { Alignment = Look.Centered } };

    public static SceneObject Template()
    {
        var transfer = new TransfertCompte();
        return Popup.Panel(IconName.Device,
            Look.Text("", Look.SectionTitle with { Alignment = Look.Centered }).Saying("VOTRE_CODE"), Look.Words(transfer.MyCode, "Code"),
            Look.Buttons(
                Look.IconButton("Mail", IconName.Share, transfer.AutoEmail, ButtonKind.Lit, Look.ButtonHeight),
                Look.IconButton("Join", IconName.Turn, transfer.Fusion, size: Look.ButtonHeight))).With(transfer);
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
