/*
 * Installs the support desk when the component is created, and later shows its questions with the
 * ticket fields gathered then; showHelpshift relies on OnCreate having set both fields.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Installs the support desk of the same object, and opens its list of questions.</summary>
internal sealed class HelpshiftManager : Component
{
    private const string Ios = "ios";

    private SupportDesk _helpshift = null!;
    private Json _configMap = Json.None;

    public void showHelpshift()
    {
        TovricManager.Trace("Questions are shown");
        _helpshift.ShowFaqs(_configMap);
    }

    protected override void OnCreate()
    {
        var manager = Owner.Get<TovricManager>()!;
        if (manager.helpshiftIdIos == "" || manager.helpshiftIdAndroid == "")
            manager.updateHelpshiftParameters();
        // Both updates come before getHelpshiftConfig, which copies the language and device fields
        // into the tickets; the platform set here also picks the id for Install.
        manager.updatelanguage();
        manager.updateDeviceData();
        _configMap = manager.getHelpshiftConfig();
        _helpshift = Owner.Get<SupportDesk>()!;
        _helpshift.Install(manager.platform == Ios ? manager.helpshiftIdIos : manager.helpshiftIdAndroid, manager.language);
        TovricManager.Trace("The desk is installed");
    }
}
