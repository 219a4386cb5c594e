/*
 * Offers one button that names the other server environment and, when clicked, hands Switch to a
 * confirmation dialog. Label, question and Switch each read testBuild afresh, so the direction
 * follows the setting at that moment.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Switches the app between the test servers and the production servers. This deletes all preferences, also the ids of saves and accounts.</summary>
internal sealed class DebugEnvironmentSwitcherWidget : VantorUI
{
    internal readonly Label _label = new();

    public static SceneObject Template()
    {
        var widget = new DebugEnvironmentSwitcherWidget();
        var button = Theme.Button("SwitchServers", widget.UI_Click, words: widget._label).With(widget);
        return Theme.Column("Servers", Theme.CardGap,
            Theme.Text("The app forgets its reader and opens its home. There it is without this menu until it is started anew.",
                Theme.Body with { Color = Theme.SecondaryTextColor }),
            Theme.Buttons(button.Sized(width: 400)));
    }

    public static string GetLabelResultText() => ConfigSettings.Settings.testBuild ? "Switch to PROD" : "Switch to TEST";

    /// <summary>
    /// Without a UI_Confirm instance the click does nothing, so the switch can't run unasked.
    /// </summary>
    public void UI_Click() => UI_Confirm.Instance?.Display(Switch, $"{GetLabelResultText()} ? ");

    /// <summary>
    /// Filled in at activation, since Template leaves the label empty; with testBuild set it reads
    /// "Switch to PROD".
    /// </summary>
    protected override void OnActivate() => _label.Text = GetLabelResultText();

    private static void Switch()
    {
        var settings = ConfigSettings.Settings;
        if (settings.testBuild)
            settings.SwitchToPROD();
        else
            settings.SwitchToTest();
    }
}
