using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stores in the preferences whether something is muted, and shows it with one of two icons.</summary>
internal abstract class MuteButton(string key) : Component
{
    internal bool bmute;
    internal IconName sound_off;
    internal IconName sound_on;

    /// <summary>A square button with the mute button's icon.</summary>
    protected static SceneObject Build(MuteButton mute, Action toggle) => Theme.IconButton(mute.GetType().Name, mute.sound_on, toggle).With(mute);

    protected void Toggle()
    {
        bmute = !bmute;
        MyPrefs.SetInt(key, bmute ? 1 : 0);
        Check();
    }

    protected virtual void Check() => Owner.GetBelow<Icon>(inactive: true).First().Name = bmute ? sound_off : sound_on;

    protected override void OnFirstFrame()
    {
        bmute = MyPrefs.GetInt(key) == 1;
        Check();
    }
}
