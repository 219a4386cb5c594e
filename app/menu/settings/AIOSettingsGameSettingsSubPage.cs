/*
 * Offers the options of the app as one card of rows. Build lays out the rows around three switches
 * held in fields, and the first frame connects those switches with their options through
 * OptionSwitches. The rows for text size, text speed and avatar bring their own dropdown, and the
 * last row clears the cache.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page for sounds, vibration, effects, the size and speed of texts, the avatar, and the cache.</summary>
internal sealed class AIOSettingsGameSettingsSubPage : AIOSettingsSubPage
{
    internal readonly ToggleWidget _soundWidget = new();
    internal readonly ToggleWidget _vibrationWidget = new();
    internal readonly ToggleWidget _fxWidget = new();

    public static SceneObject Template() => new AIOSettingsGameSettingsSubPage
    {
        _id = "options",
        _titleKey = "SETTINGS_OPTIONS",
        _subtitleKey = "SETTINGS_OPTIONS_DESC",
        _icon = IconName.SoundOn,
    }.Build();

    public void InitOptionsWidgets()
    {
        OptionSwitches.InitSound(_soundWidget);
        OptionSwitches.InitVibration(_vibrationWidget);
        OptionSwitches.InitEffects(_fxWidget);
        // The row colours alternate over active rows, so they are assigned again once the switches
        // are set up.
        UpdateButtonsBackground();
    }

    public static void UI_ClearCache() => CacheHandler.Instance.RequestClearCache(null);

    protected override void OnFirstFrame()
    {
        // The base registers the page with AIOSettingsPage, which the rows of the main page need
        // to open it by ID.
        base.OnFirstFrame();
        InitOptionsWidgets();
    }

    /// <summary>
    /// The widget supplies both the control at the end and the action of the row, so a press beside
    /// the switch reaches the same widget.
    /// </summary>
    private static SceneObject Switch(IconName icon, string key, ToggleWidget widget) =>
        AIOSettingsSubPageButton.Template(icon, key, widget.Build(key), widget.UI_Click);

    private SceneObject Build() => Build(this, Card(
        Switch(IconName.SoundOn, "SETTINGS_SOUNDS", _soundWidget),
        Switch(IconName.VibrationOn, "SETTINGS_VIBRATIONS", _vibrationWidget),
        Switch(IconName.Lamp, "SETTINGS_FX", _fxWidget),
        AIOSettingsSubPageButton.Template(IconName.Options, "SETTINGS_TEXT_SIZE", AccessibilityUISizeDropdownButton.Template()),
        AIOSettingsSubPageButton.Template(IconName.Pen, "SETTINGS_TEXT_SPEED", AccessibilityTypeWriterSpeedDropdownButton.Template()),
        AIOSettingsSubPageButton.Template(IconName.Account, "SETTINGS_AVATAR", AccessibilityAvatarDisplayDropdownButton.Template()),
        AIOSettingsSubPageButton.Template(IconName.Bin, "SETTINGS_CLEARCACHE", Theme.Image(IconName.Right, 36, Theme.HintColor).Sized(40), UI_ClearCache)));
}
