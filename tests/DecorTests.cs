/*
 * Checks decorative components by where their objects end up or which pixels they produce. Moving
 * parts are shown in a scene, the host advances the time, and the positions are then read from the
 * objects. The blur needs no scene, as it turns one texture into another.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Small decorative components that a scene can use.</summary>
public sealed class DecorTests : AppTest
{
    [TestCase(7, true, 3)]
    [TestCase(7, false, 3)]
    [TestCase(30, true, 2, TestName = "A wide picture needs a second one too")]
    public void A_strip_passes_without_end_and_without_gaps(float width, bool toTheLeft, int parts)
    {
        var cloud = new Sprite(Texture.Paint("cloud", (int)(100 * width), 10, static _ => { }));
        var picture = new SceneObject("Cloud") { Components = { new StageSprite { Sprite = cloud } } };
        var strip = new SceneObject("Strip") { Components = { new InfiniteScroll { InfiniteGO = picture, Right2Left = toTheLeft } }, Children = { picture } };
        Show(new SceneObject("Camera") { Components = { new Camera() } }, strip);
        for (int second = 0; second < 12; second++)
        {
            Host.AdvanceSeconds(1);
            // Sorted by position, because a part that has left on one side can return on the
            // other, so the order of the children says nothing about who is next to whom.
            float[] places = [.. strip.Children.Select(static part => part.Rect.WorldPosition.X).Order()];
            Assert.That(places, Has.Length.EqualTo(parts));
            // Neighbours exactly one picture width apart neither overlap nor leave a gap.
            Assert.That(places.Zip(places.Skip(1), static (left, right) => right - left), Is.All.EqualTo(width).Within(0.01));
            Assert.That(places, Has.Some.InRange(-width, width), "the strip still covers the middle of the view");
        }
    }

    [TestCase("CH/nobody_zoom", "CH", 1.5f, -5f)]
    [TestCase("CH/nobody_dezoom", "CH", 0.7f, 0f)]
    [TestCase("CH/nobody", "CH", 1f, -1.5f)]
    [TestCase("bg/nowhere", "BG", 1f, 1f)]
    public void A_layer_stands_as_far_away_as_its_name_says_even_when_it_is_missing(string resource, string layer, float scale, float height)
    {
        var root = new SceneObject("Root");
        Show(root);
        var made = Calque.AddCalque(root, resource, layer, x: 2, y: 1, depth: 3);
        // The name sets the scale, and in the CH layer the height too: y = 1 becomes -5 at scale
        // 1.5, 0 at 0.7 and -1.5 at 1. The BG layer keeps y as given.
        Assert.That((made.Rect.Scale, made.Rect.WorldPosition, made.Rect.Z), Is.EqualTo((new Vector2(scale), new Vector2(2, height), 60f)));
        ExpectError("doesn't exist - Fallback Empty");
        ExpectError("Missing Asset");
    }

    [Test]
    public void Blurring_spreads_a_dot_evenly_and_loses_no_light()
    {
        byte[] pixels = new byte[4 * 9 * 9];
        // Only the red, green and blue of the middle pixel (4, 4) are lit. The next line makes all
        // pixels opaque.
        pixels.AsSpan(4 * (4 * 9 + 4), 3).Fill(180);
        var dot = Texture.FromPixels("dot", 9, 9, [.. pixels.Select(static (part, at) => at % 4 == 3 ? byte.MaxValue : part)]);
        // With 0 as the last argument there is nothing to blur, and the same texture comes back
        // instead of a copy.
        Assert.That(new Blur().FastBlur(dot, 2, 0), Is.SameAs(dot));
        byte[] blurred = new Blur().FastBlur(dot, 2, 1).ReadPixels();
        int Red(int x, int y) => blurred[4 * (y * 9 + x)];
        // Each axis spreads the light as 1/4, 1/2, 1/4. The middle keeps 180 / 4 = 45, a direct
        // neighbour gets 180 / 8 = 22.5, cut to 22, and a diagonal one 180 / 16 = 11.25, cut to
        // 11.
        Assert.That(new[] { Red(4, 4), Red(3, 4), Red(5, 4), Red(4, 3), Red(4, 5), Red(3, 3), Red(6, 4) }, Is.EqualTo(new[] { 45, 22, 22, 22, 22, 11, 0 }));
    }

    [Test]
    public void Tilting_moves_a_layer_within_its_bounds()
    {
        var layer = new SceneObject("Layer") { Components = { new Parallax() } };
        Show(layer);
        // A tilt of 3 and one of -1 end equally far from the middle, on opposite sides, so the
        // distance is bounded. The vertical part of the tilt moves nothing.
        foreach (var (tilt, end) in new[] { (new Vector2(3, 1), -0.8f), (new Vector2(-1, 0), 0.8f) })
        {
            Tilt.Instance.Acceleration = tilt;
            Host.AdvanceSeconds(10);
            Assert.That(layer.Rect.LocalPosition, Is.EqualTo(new Vector2(end, 0)).Using<Vector2>(static (a, b) => Vector2.Distance(a, b) < 0.01f));
        }
    }
}
