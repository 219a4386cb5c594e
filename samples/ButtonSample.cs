/*
 * Clicks buttons by pointer and by keys and tells from a single number which of them reacted.
 * Build gives the buttons different amounts to add, and Play compares the sum after the pointer
 * steps and again after the keys. The group is switched off before the first picture and stays so
 * to the end.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Buttons in all their states, by pointer and by keys.</summary>
internal sealed class ButtonSample : Sample
{
    private readonly CanvasGroup _group = new();
    /// <summary>
    /// The digits name the button: 1 for "Continue", 10 for "Discover", 100 for the one beside it,
    /// 1000 for both in the group. A wrong click therefore can't pass as the right one.
    /// </summary>
    private int _clicks;

    public override SceneObject Build() => Parts.Page("Buttons",
        Parts.Button("Continue", () => _clicks++, isLit: true).At(96, 96, 288, 88),
        Parts.Button("Discover", () => _clicks += 10).At(96, 224, 288, 88),
        Parts.Button("Другие истории", () => _clicks += 100).At(424, 224, 400, 88),
        new SceneObject("Group")
        {
            Components = { _group },
            Children =
            {
                Parts.Button("Read on", () => _clicks += 1000, isLit: true).At(0, 0, 288, 88),
                Parts.Button("Not now", () => _clicks += 1000).At(328, 0, 288, 88),
            },
        }.At(96, 352, 616, 88));

    public override async Coroutine Play()
    {
        _group.Interactable = false;
        await Wait.Seconds(0.3);
        await Picture("rest");
        await Hold("Continue");
        await Picture("pressed");
        await Release("Continue");
        await Wait.Seconds(0.3);
        await Picture("pointer");
        await Tap("Not now");
        Check(_clicks == 1, "a group that isn't interactable disables its buttons");
        // The sum is 1 so far. Tab and Down must end on "Discover", as only its 10 makes 11.
        await Press(Key.Tab);
        await Press(Key.Down);
        await Press(Key.Enter);
        Check(_clicks == 11, "Enter presses the button that the keys have reached");
        await Press(Key.Right);
        await Wait.Seconds(0.3);
        await Picture("keys");
    }
}
