/*
 * Draws every easing function as a square that runs along its own line, next to a card moved by a
 * clip and a turning wheel. Build lays out one line for each value of Ease, and Start sets
 * everything in motion, both for the button and for Play. The player on the card also runs the
 * routines of the wheel and the squares.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>All easing functions side by side, a motion clip that shows a card, and a square that turns.</summary>
internal sealed class MotionSample : Sample
{
    private readonly SceneObject _wheel = new SceneObject("Wheel") { Components = { Theme.Background(20, Theme.Saltlight.Accent) } }.At(1500, 400, 120, 120);
    private readonly MotionPlayer _card = new()
    {
        Clip = new MotionClip("show", 0.6f)
        {
            Position = { { 0, new Vector2(0, -64) }, { 0.6f, 0 } },
            Scale = { { 0, 0.8f }, { 0.6f, 1 } },
            Alpha = { { 0, 0 }, { 0.6f, 1 } },
            Rotation = { { 0, -12 }, { 0.6f, 0 } },
        },
    };

    public override SceneObject Build()
    {
        // With the pivot in the middle, the wheel turns about its centre and not about a corner.
        _wheel.Rect.MovePivot(new(0.5f));
        var card = new SceneObject("Card")
        {
            Components = { Theme.Background(20, Theme.Saltlight.Lift), new CanvasGroup(), _card },
            Children = { Parts.Text("A card").At(32, 32, 300, 48) },
        }.At(1400, 600, 352, 464);
        var page = Parts.Page("Motion", _wheel, card, Parts.Button("Again", () => Start()).At(96, 96, 288, 88));
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // The enum's number is the line: value 0 lies at 280, value 3 at 280 + 120 * 3 = 640.
            float y = 280 + 120 * (int)ease;
            page.Children.Add(Parts.Text(ease.ToString(), Parts.Body).At(96, y, 300, 64));
            page.Children.Add(new SceneObject(ease.ToString()) { Components = { Theme.Background(20, Theme.Saltlight.Key) } }.At(400, y, 64, 64));
        }
        return page;
    }

    public override async Coroutine Play()
    {
        Start();
        await Picture("start");
        // The clip lasts 0.6 seconds and the squares run for 1, so 0.3 is the middle of the clip,
        // 0.5 the middle of the run, and at 1.1 both are over.
        await Wait.Seconds(0.3);
        await Picture("card");
        await Wait.Seconds(0.2);
        await Picture("halfway");
        await Wait.Seconds(0.6);
        Check(!_card.IsPlaying, "the clip has ended");
        await Picture("end");
    }

    private void Start()
    {
        _card.Play();
        _card.StartRoutine("wheel", Tween.Spin(_wheel, 0.25f));
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // Finds the square by the name that Build gave it, so the two must agree. The variable
            // belongs to one turn of the loop, so each tween moves its own square.
            var place = _card.Owner.Parent!.Find(ease.ToString())!.Rect;
            _card.StartRoutine(ease.ToString(), Tween.Value(400, 1200, 1, x => place.AnchoredPosition = place.AnchoredPosition with { X = x }, ease));
        }
    }
}
