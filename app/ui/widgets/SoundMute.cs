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

    public void ToggleSound() => Toggle();

    protected override void Check()
    {
        base.Check();
        Mixer.Instance.Paused = bmute;
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            Mixer.Instance.Paused = true;
        else
            Check();
    }
}
