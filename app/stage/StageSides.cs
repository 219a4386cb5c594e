using Corvelle.Engine;

namespace Corvelle;

/// <summary>Where a lying window is wider or higher than the stage, its picture fades into the night: at both sides, or at its foot.</summary>
internal sealed class StageSides : Component
{
    private const float Fade = 400, FadeBelow = 160;

    private readonly StageNight _night = new();
    private readonly SceneObject _left = Side(FillSide.Left), _right = Side(FillSide.Right), _below = Side(FillSide.Bottom);
    private Graphic[] _graphics = [];

    public static SceneObject Template()
    {
        var sides = new StageSides();
        return new SceneObject(nameof(StageSides)) { Components = { sides, new Canvas { Enabled = false } }, Children = { sides._left, sides._right, sides._below } }.Filling();
    }

    protected override void OnCreate()
    {
        _graphics = [.. Owner.GetBelow<Graphic>(inactive: true)];
        Place();
        Host.Current.Resized += Place;
        WhenGone(() => Host.Current.Resized -= Place);
    }

    protected override void OnFrame()
    {
        if (!Owner.Get<Canvas>()!.Enabled)
            return;
        var night = _night.Next();
        foreach (var graphic in _graphics)
            graphic.Color = night;
    }

    private static SceneObject Side(FillSide side)
    {
        var fade = new SceneObject("Fade") { Components = { new Shade { From = side, Deepest = 1 } } };
        _ = side switch
        {
            FillSide.Bottom => fade.AtEdge(Edge.Top, new(0, FadeBelow), new(0, FadeBelow)),
            FillSide.Left => fade.AtEdge(Edge.Right, new(Fade, 0), new(Fade, 0)),
            _ => fade.AtEdge(Edge.Left, new(Fade, 0), new(-Fade, 0)),
        };
        return new SceneObject("Side") { Components = { new Picture { CatchesPointer = false } }, Children = { fade } }.Filling();
    }

    private void Place()
    {
        var (screen, stage) = (Host.Current.ScreenSize, Camera.OnScreen);
        _left.Active = _right.Active = stage.Width < screen.X;
        _below.Active = stage.Y > 0 && screen.X > screen.Y;          // in a tall window the words have their page there
        Owner.Get<Canvas>()!.Enabled = _left.Active || _below.Active;
        _left.Rect.AnchorMax = new(stage.X / screen.X, 1);
        _right.Rect.AnchorMin = new((stage.X + stage.Width) / screen.X, 0);
        _below.Rect.AnchorMax = new(1, stage.Y / screen.Y);
    }
}
