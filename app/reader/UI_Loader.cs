/*
 * Shows a spinner only if loading outlasts a short delay. Show activates the object with its
 * picture disabled, and Appear enables the picture after the delay. Hide deactivates the object,
 * so a line that arrives after 0.2 seconds brings no spinner.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A spinner that appears when the next line takes longer than usual to load.</summary>
internal sealed class UI_Loader : VantorUI, ISingleton<UI_Loader>
{
    private const double SecondsToAppear = 0.35;

    internal required Picture _imageComponent;

    public static UI_Loader? Instance => Services.Find<UI_Loader>();

    public static SceneObject Template()
    {
        var image = new Picture { Sprite = Shapes.Ring, CatchesPointer = false };
        var loader = new SceneObject(nameof(UI_Loader))
        {
            Components = { new UI_Loader { _imageComponent = image }, image, new TweenUIRotate { _speed = -0.8f } },
        };
        return loader.With(new OrientationLayout(isTall =>
        {
            loader.Rect.Anchor = new(isTall ? 1 : 0.5f, 0);
            loader.Rect.SizeDelta = new(44, 44);
            loader.Rect.AnchoredPosition = isTall ? new(-90, 108) : new(736, 124);
        }));
    }

    public override void Show()
    {
        // An object that is already active keeps its picture as it is, so a repeated call doesn't
        // make a visible spinner vanish for another 0.35 seconds.
        if (!Owner.Active)
            _imageComponent.Enabled = false;
        Owner.Active = true;
        StartRoutine(nameof(Appear), Appear());
    }

    public override void Hide()
    {
        var line = DialogueController.Instance;
        // The colour is chosen while hiding, so the next appearance uses the text colour that
        // suited the screen at this moment.
        _imageComponent.Color = line.TypeScreen == ScreenType.Normal ? DialogueController.DefaultTextColor : DialogueController.SecretSceneTextColor;
        Owner.Active = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Owner.Active = false;
    }

    private async Coroutine Appear()
    {
        await Wait.Seconds(SecondsToAppear);
        _imageComponent.Enabled = true;
    }
}
