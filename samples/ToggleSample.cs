/*
 * Shows three toggles in rows and operates them by tap and by keys. The checks build on the
 * starting states: Sound is off, Vibration is on, and the disabled one is off and must remain so.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Switches: off, on, under the pointer, reached by keys, disabled.</summary>
internal sealed class ToggleSample : Sample
{
    private readonly Toggle _sound = new(), _vibration = new() { IsOn = true }, _off = new() { Interactable = false };

    public override SceneObject Build() => Parts.Page("Toggles",
        Row("Sound", _sound, 96), Row("Vibration", _vibration, 192), Row("Notifications", _off, 288));

    public override async Coroutine Play()
    {
        await Picture("rest");
        await Tap("Sound");
        Check(_sound.IsOn, "a tap turns the toggle on");
        await Tap("Notifications");
        Check(!_off.IsOn, "a tap doesn't change a disabled toggle");
        // Tab and Down lead to Vibration, the second row. It starts turned on, so a single Enter
        // turns it off.
        await Press(Key.Tab);
        await Press(Key.Down);
        await Press(Key.Enter);
        Check(!_vibration.IsOn, "Enter turns the focused toggle off");
        await Picture("keys");
    }

    private static SceneObject Row(string text, Toggle toggle, float y) => new SceneObject("Row")
    {
        Children = { Parts.Text(text, Parts.Body).At(0, 0, 400, 60), Theme.Toggle(text, toggle).At(420, 0, 108, 60) },
    }.At(96, y, 600, 60);
}
