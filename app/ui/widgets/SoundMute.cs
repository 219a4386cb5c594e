using Corvelle.Engine;

namespace Corvelle;

/// <summary>Silences everything, also after a restart.</summary>
internal sealed class SoundMute() : MuteButton(VantorPrefs.DEVICE_SOUND_MUTE)
{
    public static SceneObject Template()
    {
        var mute = new SoundMute { sound_on = IconName.SoundOn, sound_off = IconName.SoundOff };
        return Build(mute, mute.ToggleSound);
    }

    /// <summary>Plays sounds, or pauses them if the reader has muted them or the app is in the background.</summary>
    public static void Apply(bool isPaused = false) => Mixer.Instance.Paused = isPaused || MyPrefs.GetInt(VantorPrefs.DEVICE_SOUND_MUTE) == 1;

    public void ToggleSound() => Toggle();

    protected override void Check()
    {
        base.Check();
        Apply();
    }
}
