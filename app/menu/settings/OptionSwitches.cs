namespace Corvelle;

/// <summary>Sets up the switches for sounds, vibration and effects, which the settings and the menu over a story have in common.</summary>
internal static class OptionSwitches
{
    public static void InitSound(ToggleWidget widget) => Init(widget, VantorPrefs.DEVICE_SOUND_MUTE, static _ => SoundMute.Apply());

    public static void InitVibration(ToggleWidget widget) =>
        Init(widget, VantorPrefs.DEVICE_VIBRATION_MUTE, static isOn => ConfigSettings.Settings.vibrationSettings = isOn);

    /// <summary>When effects are switched on, the speed of the device is measured: at once if a story is open, otherwise when the next one is opened.</summary>
    public static void InitEffects(ToggleWidget widget)
    {
        var settings = ConfigSettings.Settings;
        widget.Owner.Parent!.Active = settings.useFX;        // hides the whole row
        if (!settings.useFX)
            return;
        widget.OnEvent += SwitchOn;
        widget.OffEvent += SwitchOff;
        widget.Init(settings.canFX);
    }

    private static void Init(ToggleWidget widget, string muteKey, Action<bool> apply)
    {
        void Switch(bool isOn)
        {
            MyPrefs.SetInt(muteKey, isOn ? 0 : 1);
            apply(isOn);
        }
        widget.OnEvent += () => Switch(true);
        widget.OffEvent += () => Switch(false);
        bool wasOn = MyPrefs.GetInt(muteKey) == 0;
        widget.Init(wasOn);
        apply(wasOn);
    }

    private static void SwitchOn()
    {
        Performance.Instance.Quality = PerformanceQuality.AUTO;
        ConfigSettings.Settings.canFX = true;
        if (SceneService.GetCurrentSceneType() != SceneType.GAME)
            return;
        UI_TransitionPanel.Instance?.FadeIn(null);
        FXController.Instance.LaunchBenchmark(static () => UI_TransitionPanel.Instance?.FadeOut(null));
    }

    private static void SwitchOff()
    {
        Performance.Instance.Quality = PerformanceQuality.LOW;
        ConfigSettings.Settings.canFX = false;
        if (SceneService.GetCurrentSceneType() != SceneType.GAME)
            return;
        FXController.Instance.StopBenchmark();
        UI_TransitionPanel.Instance?.FadeOut(null);
    }
}
