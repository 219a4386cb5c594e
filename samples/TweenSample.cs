/*
 * Shows one tile for each tween on a page with shared buttons, then drives the first tween, a
 * fade, through start, stop and reverse. The tweens are kept in _tweens, so the buttons and the
 * checks act on the same instances that Tile puts on the squares. Build has to run before Play,
 * because Play reads the fade's Owner and the CanvasGroup that Tile adds beside it.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The seven types of tweens side by side.</summary>
internal sealed class TweenSample : Sample
{
    /// <summary>
    /// The fade has to stay first: the "Stop" button and Play address it as _tweens[0]. The order
    /// is also that of the tiles from left to right.
    /// </summary>
    private readonly TweenUIBase[] _tweens =
    [
        new TweenUICanvasGroupAlpha { Origine = 0.2f, pingPong = true, _handleInteractableStatus = false },
        new TweenUIPosition { Destination = new(0, 120) },
        new TweenUIRedAlpha { Destination = 1 },
        new TweenUIColor { _origin = Theme.Saltlight.Key, _destination = Theme.Saltlight.Accent },
        new TweenUIImageFill(),
        new TweenUIScale { Origine = new(0.5f), Destination = Vector2.One },
        new TweenUIRotate { _autoStart = false },
    ];

    public override SceneObject Build()
    {
        var page = new SceneObject("Tweens").Filling();
        // A tile is 260 wide and the step is 290, which leaves a gap of 30: the third tile begins
        // at Theme.Margin + 580.
        for (int i = 0; i < _tweens.Length; i++)
            page.Children.Add(Tile(_tweens[i]).At(Theme.Margin + i * 290, 300, 260, 260));
        page.Children.Add(Theme.Row("Buttons", Theme.CardGap,
            Theme.Button("Forward", _tweens.PlayAllTweenersForward, ButtonKind.Primary), Theme.Button("Back", _tweens.PlayAllTweenersReverse),
            Theme.Button("Stop", () => _tweens[0].StopTweener())).At(Theme.Margin, 800, 1600, 88));
        return Screens.Root(page);
    }

    public override async Coroutine Play()
    {
        var (fade, group) = (_tweens[0], _tweens[0].Owner.Get<CanvasGroup>()!);
        group.Alpha = 0.2f;
        fade.PlayForward();
        Check(fade.Progression == TweenUIBase.ProgressionType.In_Progress && group.Alpha == 0.2f, "a tween is at its start value in its first frame");
        await Wait.Seconds(0.1);
        await Tap("Forward");
        await Wait.Seconds(0.2);
        await Picture("on-the-way");
        fade.StopTweener();
        await Wait.Seconds(2);
        Check(fade.Progression == TweenUIBase.ProgressionType.Origin && group.Alpha == 0.2f,
            "StopTweener returns a tween that goes to and fro to its start value");
        fade.StopTweener(resetToDestination: true);
        fade.PlayForward();
        fade.StopTweener(resetToDestination: true);
        await Wait.Seconds(2);
        Check(group.Alpha == 1, "StopTweener with resetToDestination moves the tween to its end value");
        await Picture("there");
        await Tap("Back");
        await Wait.Seconds(1.2);
        await Picture("back");
    }

    private static SceneObject Tile(TweenUIBase tween)
    {
        var square = new SceneObject(tween.GetType().Name)
        {
            Components = { Theme.Background(Theme.CardCorner, Theme.Saltlight.Accent), new CanvasGroup(), tween },
        };
        if (tween is TweenUIImageFill)
            square.Get<Picture>()!.Shape = SpriteShape.Filled;
        square.Rect.SizeDelta = new(160, 160);
        // The range cuts the seven characters of "TweenUI" off the type's name, so the tile of
        // TweenUIScale reads "Scale". A type with a shorter name would make it throw.
        return new SceneObject("Tile") { Children = { square, Theme.Text(tween.GetType().Name["TweenUI".Length..], Theme.Small).At(0, 230, 260, 34) } };
    }
}
