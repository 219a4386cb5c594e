/*
 * Builds the panel with three switches and a language field, and connects them to the options.
 * Template creates the widgets and their rows; InitOptionsWidgets, run on the first frame, hands
 * the switches to OptionSwitches and refreshes the language field.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel with the settings for sounds, vibration, effects, and the language of the story.</summary>
internal sealed class AIOInGamePopinGameSettings : AIOAbstractPage
{
    internal readonly ToggleWidget _soundWidget = new();
    internal readonly ToggleWidget _vibrationWidget = new();
    internal readonly ToggleWidget _fxWidget = new();
    internal required LanguageField _languageField;

    public static SceneObject Template()
    {
        // Built before the panel, because the panel needs the field inside it at construction and
        // the last row needs the whole object.
        var language = LanguageField.Template(LanguageSource.Book);
        var popin = new AIOInGamePopinGameSettings { _languageField = language.Get<LanguageField>()! };
        static SceneObject Row(IconName icon, string key, SceneObject control, Action? clicked = null) =>
            PausePanel.Row(AIOSettingsSubPageButton.Template(icon, key, control, clicked));
        // The widget's click handler is also the action of the row, so the row reacts as well as
        // the switch itself.
        static SceneObject Switch(IconName icon, string key, ToggleWidget widget) => Row(icon, key, widget.Build(key), widget.UI_Click);
        return PausePanel.Template(popin, PausePanel.Title("PAUSE_SOUND"),
            Switch(IconName.SoundOn, "SETTINGS_SOUNDS", popin._soundWidget),
            Switch(IconName.VibrationOn, "SETTINGS_VIBRATIONS", popin._vibrationWidget),
            Switch(IconName.Lamp, "SETTINGS_FX", popin._fxWidget),
            Row(IconName.Globe, "SETTINGS_LANGUAGE", language));
    }

    public void InitOptionsWidgets()
    {
        OptionSwitches.InitSound(_soundWidget);
        OptionSwitches.InitVibration(_vibrationWidget);
        OptionSwitches.InitEffects(_fxWidget);
        _languageField.UpdateUI();
    }

    protected override void OnFirstFrame() => InitOptionsWidgets();
}
