/*
 * Covers the strips that the stage leaves free at the left, right and bottom with the night
 * colour, and lets a gradient run from each strip over the background. Place runs at creation and
 * after each resize; it switches the strips and the canvas on or off and fits the strips to the
 * stage. While the canvas is enabled, OnFrame updates the colour and the gradient lengths.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fills the space beside or below the stage in a landscape window. The background fades out at these edges.</summary>
internal sealed class StageSides : Component
{
    /// <summary>
    /// Upper limits in canvas units. FadeBeside returns three times the strip's size until that
    /// reaches the limit: a side strip of 50 gives 150, one of 200 gives 400.
    /// </summary>
    private const float Fade = 400, FadeBelow = 160;

    private readonly StageNight _night = new();
    /// <summary>
    /// Both anchors lie on the strip's right edge, where the stage begins, and the pivot at x = 0
    /// makes the gradient grow from there over the stage. The other two sides mirror this.
    /// </summary>
    private readonly SceneObject _left = Side(FillSide.Left, new(1, 0), new(1), pivot: new(0, 0.5f));
    private readonly SceneObject _right = Side(FillSide.Right, new(0), new(0, 1), pivot: new(1, 0.5f));
    private readonly SceneObject _below = Side(FillSide.Bottom, new(0, 1), new(1), pivot: new(0.5f, 0));
    private Graphic[] _graphics = [];

    public static SceneObject Template()
    {
        var sides = new StageSides();
        return new SceneObject(nameof(StageSides))
        {
            Components = { sides, new Canvas { Enabled = false } },
            Children = { sides._left, sides._right, sides._below },
        }.Filling();
    }

    protected override void OnCreate()
    {
        _graphics = [.. Owner.GetBelow<Graphic>(inactive: true)];
        Place();
        Host.Current.Resized += Place;
        WhenDestroyed(() => Host.Current.Resized -= Place);
    }

    protected override void OnFrame()
    {
        if (!Owner.Get<Canvas>()!.Enabled)
            return;
        // Fetched once and shared, since each call to Next advances the blend.
        var night = _night.Next();
        foreach (var graphic in _graphics)
            graphic.Color = night;
        _left.Children[0].Rect.SizeDelta = _right.Children[0].Rect.SizeDelta = new(StageNight.FadeBeside(_left.Rect.Width, Fade), 0);
        _below.Children[0].Rect.SizeDelta = new(0, StageNight.FadeBeside(_below.Rect.Height, FadeBelow));
    }

    /// <summary>A dark strip beside the stage, with a gradient over the background. The two points are the anchors of the gradient.</summary>
    private static SceneObject Side(FillSide side, Vector2 from, Vector2 to, Vector2 pivot) => new SceneObject("Side")
    {
        Components = { new Picture { CatchesPointer = false } },
        Children =
        {
            new SceneObject("Fade")
            {
                Components = { new Shade { From = side, Deepest = 1 } },
                Rect = { AnchorMin = from, AnchorMax = to, Pivot = pivot },
            },
        },
    }.Filling();

    private void Place()
    {
        var (screen, stage) = (Host.Current.ScreenSize, Camera.OnScreen);
        _left.Active = _right.Active = stage.Width < screen.X;
        _below.Active = stage.Y > 0 && screen.X > screen.Y;          // in a portrait window the text has its page there
        Owner.Get<Canvas>()!.Enabled = _left.Active || _below.Active;
        // Anchors are fractions of the window: with a stage from 200 to 1800 in a width of 2000,
        // the left strip ends at 0.1 and the right one starts at 0.9.
        _left.Rect.AnchorMax = new(stage.X / screen.X, 1);
        _right.Rect.AnchorMin = new((stage.X + stage.Width) / screen.X, 0);
        _below.Rect.AnchorMax = new(1, stage.Y / screen.Y);
    }
}
