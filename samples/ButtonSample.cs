using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Buttons in all their states, by pointer and by keys.</summary>
internal sealed class ButtonSample : Sample
{
    private readonly CanvasGroup _group = new();
    private int _clicks;

    public override SceneObject Build() => Parts.Page("Buttons",
        Parts.Button("Continue", () => _clicks++, isLit: true).At(96, 96, 288, 88),
        Parts.Button("Discover", () => _clicks += 10).At(96, 224, 288, 88),
        Parts.Button("Другие истории", () => _clicks += 100).At(424, 224, 400, 88),
        new SceneObject("Group")
        {
            Components = { _group },
            Children = { Parts.Button("Read on", () => _clicks += 1000, isLit: true).At(0, 0, 288, 88), Parts.Button("Not now", () => _clicks += 1000).At(328, 0, 288, 88) },
        }.At(96, 352, 616, 88));

    public override IEnumerator<Wait> Steps()
    {
        _group.Interactable = false;
        yield return Wait.Seconds(0.3);
        yield return Picture("rest");
        yield return Hold("Continue");
        yield return Picture("pressed");
        yield return Release("Continue");
        yield return Wait.Seconds(0.3);
        yield return Picture("pointer");
        yield return Tap("Not now");
        Check(_clicks == 1, "a group that isn't interactable disables its buttons");
        yield return Press(Key.Tab);
        yield return Press(Key.Down);
        yield return Press(Key.Enter);
        Check(_clicks == 11, "Enter presses the button that the keys have reached");
        yield return Press(Key.Right);
        yield return Wait.Seconds(0.3);
        yield return Picture("keys");
    }
}
