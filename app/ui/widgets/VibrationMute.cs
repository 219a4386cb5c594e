/*
 * A mute button for the preference that VibrationShake reads before each shake, where 1 means that
 * nothing moves.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class VibrationMute() : MuteButton(VantorPrefs.DEVICE_VIBRATION_MUTE)
{
    public static SceneObject Template()
    {
        var mute = new VibrationMute { sound_on = IconName.VibrationOn, sound_off = IconName.VibrationOff };
        return Build(mute, mute.ToggleVibration);
    }

    public static VibrationMute? GetInstance() => Services.Find<VibrationMute>();

    public bool VibrationAvailable() => !bmute;

    public void ToggleVibration() => Toggle();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // GetInstance can't return this button before its first frame, because it is registered
        // only here.
        Services.Set(this);
    }

    protected override void OnPause(bool paused) => Check();
}
