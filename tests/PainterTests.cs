/*
 * Compares what the painter draws and finds with what the scene contains. One test applies a
 * series of changes and compares a partial repaint with a complete one; the others check which
 * object the pointer meets and what a canvas shows after it was off. `MakeBox` makes the objects
 * with the nested `Box` graphic, `Host.Picture` gives the image, and `Difference` compares two
 * images byte by byte.
 */
using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

public sealed class PainterTests : EngineTest
{
    private static readonly Color _red = Color.Hex("#ff0000"), _blue = Color.Hex("#0000ff");

    /// <summary>Painting only what changed must give the same picture as painting everything.</summary>
    [TestCase(false)]
    [TestCase(true)]
    public void A_changed_frame_looks_like_a_new_one(bool baked)
    {
        // Neighbours are 40 and 20 units apart but 90 by 60 in size, so they overlap by 50 by 40.
        // A change to one box thus also affects the picture of others, and the alternating colors
        // reveal a wrong order.
        var boxes = Enumerable.Range(0, 12).Select(i => MakeBox(i % 2 == 0 ? _red : _blue, new(100 + i * 40, 100 + i * 20), new(90, 60))).ToArray();
        var group = new CanvasGroup();
        var sheet = new SceneObject("sheet") { Components = { group } };
        if (baked)
            sheet.Components.Add(new Baked());
        sheet.Rect.Fill();
        sheet.Children.AddRange(boxes);
        var root = new SceneObject("root") { Components = { new Canvas(), new HitTester() }, Children = { sheet } };
        Show(root);
        // Painted before the first change, so that there is an earlier picture of which only parts
        // have to be repainted.
        using var first = Host.Picture();
        // The changes add up: each one acts on the scene that those before it have left, so their
        // order is part of the test.
        Action[] changes =
        [
            () => boxes[3].Rect.AnchoredPosition += new Vector2(13.5f, -7),
            () => boxes[4].Active = false,
            () => boxes[5].Destroy(),
            () => sheet.Children.Move(boxes[0], 9),
            () => boxes[7].Get<Box>()!.Color = Color.White,
            () => group.Alpha = 0.5f,
            () => boxes[8].Rect.Rotation = 30,
            () => sheet.Components.Add(new Mask()),
            () => sheet.Rect.Fill(0, 300, 0, 200),
        ];
        foreach (var change in changes)
        {
            change();
            Host.Advance();
            using var partly = Host.Picture();
            // Forgets what was painted, so the next picture is made completely. No frame is
            // advanced in between, so both pictures show the same state of the scene.
            Host.Painter.Reset();
            using var anew = Host.Picture();
            Assert.That(Difference(partly, anew), Is.LessThanOrEqualTo(1),
                $"a partial repaint must equal a complete one, after change {Array.IndexOf(changes, change)}");
        }
    }

    [Test]
    public void The_pointer_finds_what_is_seen()
    {
        var below = MakeBox(_red, new(100, 100), new(200, 200));
        var above = MakeBox(_blue, new(150, 150), new(50, 50));
        var group = new CanvasGroup();
        above.Components.Add(group);
        Show(new SceneObject("root") { Components = { new Canvas(), new HitTester() }, Children = { below, above } });
        // The point lies in both boxes, and the later one in `Children` is in front.
        Assert.That(Host.Painter.Hit(new(150, 150))?.Owner, Is.SameAs(above));
        group.Alpha = 0;
        Assert.That(Host.Painter.Hit(new(150, 150))?.Owner, Is.SameAs(above), "a transparent object still catches the pointer");
        // The box is still transparent from the step before, so this switch alone lets the pointer
        // through.
        group.CatchesPointer = false;
        Assert.That(Host.Painter.Hit(new(150, 150))?.Owner, Is.SameAs(below));
        Assert.That(Host.Painter.Hit(new(500, 500)), Is.Null);
    }

    [Test]
    public void What_changes_on_a_canvas_that_is_off_is_drawn_with_its_switch()
    {
        var box = MakeBox(_red, new(100, 100), new(200, 200));
        var canvas = new Canvas();
        var sheet = new SceneObject("sheet") { Components = { canvas }, Children = { box } };
        // The canvas that is switched lies inside a baked card, so turning it on and off must also
        // change what the card shows.
        var card = new SceneObject("card") { Components = { new Baked() }, Children = { sheet } };
        sheet.Rect.Fill();
        card.Rect.Fill();
        Show(new SceneObject("root") { Components = { new Canvas() }, Children = { card } });
        Assert.That(Seen(), Is.EqualTo((SKColor)_red));
        canvas.Enabled = false;
        Assert.That(Seen(), Is.EqualTo(SKColors.Black));
        box.Get<Box>()!.Color = _blue;
        // Asked before another picture is taken, because taking one could repaint and clear the
        // mark.
        Assert.That(Host.Painter.IsTouched, Is.False, "a change on a disabled canvas needs no repaint");
        canvas.Enabled = true;
        Assert.That(Seen(), Is.EqualTo((SKColor)_blue));

        SKColor Seen()
        {
            using var picture = Host.Picture();
            // `PeekPixels` gives a view of the picture's memory and no copy, so the color is taken
            // before the picture is disposed of.
            return picture.PeekPixels().GetPixelColor(100, 620);
        }
    }

    private static SceneObject MakeBox(Color color, Vector2 position, Vector2 size)
    {
        var box = new SceneObject("box") { Components = { new Box { Color = color } } };
        box.Rect.Anchor = Vector2.Zero;
        box.Rect.AnchoredPosition = position;
        box.Rect.SizeDelta = size;
        return box;
    }

    private static int Difference(SKImage a, SKImage b)
    {
        // Both pictures must have the same size and format, because bytes are compared by
        // position. The subtraction is done with `int`, so 3 and 250 differ by 247 without
        // wrapping around.
        var first = a.PeekPixels().GetPixelSpan();
        var second = b.PeekPixels().GetPixelSpan();
        int most = 0;
        for (int i = 0; i < first.Length; i++)
            most = Math.Max(most, Math.Abs(first[i] - second[i]));
        return most;
    }

    private sealed class Box : Graphic
    {
        protected internal override void Draw(in DrawContext context)
        {
            // Multiplies both opacities: a box of 1 in a group of 0.5 is drawn with 0.5. The
            // rectangle begins at (0, 0), so the canvas must already be moved and turned for this
            // object.
            using var paint = new SKPaint { ColorF = Color.WithAlpha(Color.A * context.Alpha), IsAntialias = true };
            context.Canvas.DrawRect(0, 0, context.Size.X, context.Size.Y, paint);
        }
    }
}
