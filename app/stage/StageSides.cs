using Corvelle.Engine;

namespace Corvelle;

/// <summary>Beside the stage in a very wide window: its sides fade into the night.</summary>
internal sealed class StageSides : Component
{
    private const float Fade = 400;

    private readonly SceneObject _left = Side(FillSide.Left), _right = Side(FillSide.Right);

    public static SceneObject Template()
    {
        var sides = new StageSides();
        return new SceneObject(nameof(StageSides)) { Components = { sides, new Canvas { Enabled = false } }, Children = { sides._left, sides._right } }.Filling();
    }

    protected override void OnCreate()
    {
        Place();
        Host.Current.Resized += Place;
        WhenGone(() => Host.Current.Resized -= Place);
    }

    private static SceneObject Side(FillSide side)
    {
        float inner = side == FillSide.Left ? 1 : 0;
        var fade = new SceneObject("Fade") { Components = { new Shade { From = side, Deepest = 1 } } };
        (fade.Rect.AnchorMin, fade.Rect.AnchorMax, fade.Rect.Pivot, fade.Rect.SizeDelta) = (new(inner, 0), new(inner, 1), new(1 - inner, 0.5f), new(Fade, 0));
        return new SceneObject("Side") { Components = { new Picture { Color = Look.Here.Night, CatchesPointer = false } }, Children = { fade } }.Filling();
    }

    private void Place()
    {
        var (width, stage) = (Host.Current.ScreenSize.X, Camera.OnScreen);
        Owner.Get<Canvas>()!.Enabled = stage.Width < width;
        _left.Rect.AnchorMax = new(stage.X / width, 1);
        _right.Rect.AnchorMin = new((stage.X + stage.Width) / width, 0);
    }
}
