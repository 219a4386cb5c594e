using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings of the app with one game.</summary>
internal sealed class UI_Settings : VantorUI, IOnly<UI_Settings>
{
    private const float Width = 1000;

    internal required SceneObject _closeButton;

    public static UI_Settings? Instance => Services.Find<UI_Settings>();

    public static SceneObject Template()
    {
        var close = Look.Button("CloseSettings", static () => UI_MenuButton.CloseStatic(), ButtonKind.Lit).Saying("OK").Sized(width: 320);
        var settings = new UI_Settings
        {
            _closeButton = close,
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _soundOnShow = InterfaceSounds.Open,
            _soundOnHide = InterfaceSounds.Close,
        };
        var panel = Look.Panel(
            Look.Text("", Look.SectionTitle, "Title").Saying("TAB_SETTINGS"),
            Look.Column("Rows", Look.Tight,
                Row("SETTINGS_LANGUAGE", LanguageField.Template(LanguageSource.App)),
                Row("SETTINGS_TEXT_SIZE", AccessibilityUISizeDropdownButton.Template()),
                Row("SETTINGS_TEXT_SPEED", AccessibilityTypeWriterSpeedDropdownButton.Template()),
                Row("SETTINGS_SOUNDS", SoundMute.Template()),
                Row("SETTINGS_VIBRATIONS", VibrationMute.Template())),
            Look.Buttons(close)).Sized(width: Width);
        return Popup.Stage(settings, panel, Order.Popups);
    }

    /// <summary>Shows them where the accounts are.</summary>
    public void ShowAccount() => Show();

    private static SceneObject Row(string key, SceneObject control)
    {
        var text = Look.Text("", Look.Body with { LineSpacing = 0 }).Saying(key);
        text.Components.Add(new LayoutElement { FlexibleWidth = 1 });
        var row = Look.Row(key, Look.Between, text, control);
        row.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        return row;
    }
}
