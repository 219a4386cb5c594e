/*
 * Checks drawing by the colours of the pixels that come out. A test builds a scene with
 * ShowOnScreen, Place or MakeSquare, and ColorAt advances the host by one frame before it reads a
 * pixel. Positions count from the lower left corner, as in the texture data, whereas Skia counts
 * rows from the top, so code that reads Skia's pixels directly has to turn the rows over. Tests of
 * caching and scaling let many frames pass, because a frame can depend on what was kept from
 * earlier ones.
 */
using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

public sealed class DrawTests : EngineTest
{
    private static readonly Color _red = Color.Hex("#ff0000"), _green = Color.Hex("#00ff00"), _blue = Color.Hex("#0000ff");

    /// <summary>Lower row red and green, upper row blue and white.</summary>
    private static readonly byte[] _fourPixels = [255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255];

    [Test]
    public void Pixels_count_from_the_lower_left_corner()
    {
        var texture = Texture.FromPixels("four", 2, 2, _fourPixels);
        Assert.That(texture.ReadPixels(), Is.EqualTo(_fourPixels));
        // PNG stores the upper row first, so the rows are turned over both in writing and in
        // reading. This fails if just one side does it.
        Assert.That(Texture.Decode("again", texture.ToPng()).ReadPixels(), Is.EqualTo(_fourPixels));
        // The rectangle picks the pixel at x = 1 in the lower row, which is green.
        ShowOnScreen(new Picture { Sprite = new Sprite(texture, new PixelRect(1, 0, 1, 1)) }, 100);
        Assert.That(ColorAt(50, 50), Is.EqualTo(_green));
    }

    [Test]
    public void Each_colour_is_weakened_by_each_alpha()
    {
        const int width = 259, height = 256;     // no multiple of the vector size, so the last three pixels of a row are computed one by one
        byte[] pixels = new byte[4 * width * height], expected = new byte[pixels.Length];
        for (int i = 0; i < width * height; i++)
        {
            // The 256 rows give each colour value and the columns give each alpha, so all pairs
            // occur. In the last three columns the cast wraps round to alpha 0, 1 and 2.
            byte color = (byte)(i / width), alpha = (byte)(i % width);
            new[] { color, (byte)(255 - color), (byte)0, alpha }.CopyTo(pixels, 4 * i);
            // The image holds the upper row first: pixel 0, at the lower left, moves to index 255
            // × 259 = 66045.
            int upright = (height - 1 - i / width) * width + i % width;
            // The image also stores blue before red, so the two colours change places here.
            new[] { (byte)0, Weaken(255 - color), Weaken(color), alpha }.CopyTo(expected, 4 * upright);

            // For example, 200 at alpha 100 gives 78.43, so 78. An exact half can't occur, because
            // 255 is odd, so the rounding mode for ties doesn't matter.
            byte Weaken(int value) => (byte)Math.Round(value * alpha / 255.0);
        }
        // Reads the memory of the image itself. A copy with conversion would hide a wrong byte
        // order or colours that were not multiplied by alpha.
        using var made = Texture.FromPixels("all", width, height, pixels).Image!.PeekPixels();
        Assert.That(made.GetPixelSpan().SequenceEqual(expected));
    }

    [TestCase("no picture")]
    [TestCase("no drawing")]
    [TestCase("cut off")]
    [TestCase("far too large")]
    [TestCase("missing")]
    public void A_damaged_picture_is_named_and_draws_nothing(string fault)
    {
        string file = Path.Join(Folder, "harbour.png");
        byte[] sound = Texture.Paint("sound", 64, 64, static canvas => canvas.DrawCircle(32, 32, 20, new SKPaint())).ToPng();
        if (fault != "missing")
        {
            // "no picture" takes the last branch and gets three meaningless bytes. For "missing"
            // no file is written at all.
            File.WriteAllBytes(file, fault switch
            {
                "cut off" => sound[..(sound.Length / 2)],
                "no drawing" => "<html/>"u8.ToArray(),
                "far too large" => Swollen(),
                _ => [1, 2, 3],
            });
        }
        var texture = Texture.Load(file);
        // The picture is on screen before loading has finished, so drawing has to cope with a
        // texture that isn't ready as well as with a damaged one.
        ShowOnScreen(new Picture { Sprite = new Sprite(texture) }, 100);
        WaitUntil(() => texture.IsReady);
        Assert.That(ColorAt(50, 50), Is.EqualTo(Color.Black));
        Assert.That(texture.IsDamaged);
        ExpectError("harbour.png");
    }

    /// <summary>A picture of one pixel whose header claims 65 000 × 65 000 pixels.</summary>
    private static byte[] Swollen()
    {
        using var pixel = new SKBitmap(1, 1);
        byte[] file = pixel.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        // FF C0 starts the frame header of a JPEG. Five bytes on, after the marker, the length and
        // the precision, come height and width with two bytes each. FD E8 is 65 000. Decoding at
        // four bytes a pixel would take about 17 billion bytes.
        new byte[] { 0xFD, 0xE8, 0xFD, 0xE8 }.CopyTo(file, file.AsSpan().IndexOf(new byte[] { 0xFF, 0xC0 }) + 5);
        return file;
    }

    [Test]
    public void The_stage_shows_layers_then_orders_through_its_camera()
    {
        // Later layers cover earlier ones. The blue square in the middle has order 9 but lies in
        // "back", so it stays hidden behind the red one with order 0.
        Stage.Layers = ["back", "front"];
        var camera = new Camera { HalfHeight = 3.6f };                         // 100 pixels a unit
        Show(new SceneObject("stage")
        {
            Children =
            {
                new SceneObject("camera") { Components = { camera } }, MakeSquare(_red, "front", 0, 0), MakeSquare(_blue, "back", 9, 0),
                MakeSquare(_green, "front", 1, 1), MakeSquare(_blue, "back", 0, -3),
            },
        });
        Assert.That(ColorAt(640 - 80, 360), Is.EqualTo(_red));
        // Red covers 540 to 740 and green 640 to 840. At 690 both are present, and green wins by
        // its higher order in the same layer.
        Assert.That(ColorAt(640 + 50, 360), Is.EqualTo(_green));
        Assert.That(ColorAt(640 - 300, 360), Is.EqualTo(_blue));
        camera.Rect.LocalPosition = new(-3, 0);
        Assert.That(ColorAt(640, 360), Is.EqualTo(_blue));
        // The snapshot has a size of its own, so its middle is at (64, 36). It must use the moved
        // camera and show blue too.
        Assert.That(Snapshot.Of(camera, 128, 72).ReadPixels().AsSpan(4 * (36 * 128 + 64), 3).ToArray(), Is.EqualTo(new byte[] { 0, 0, 255 }));
    }

    [Test]
    public void A_mood_colours_all_its_sprites()
    {
        var mood = new ColorMood();
        var square = MakeSquare(_red, "", 0, 0);
        square.Get<StageSprite>()!.Mood = mood;
        Show(new SceneObject("stage") { Components = { new Camera() }, Children = { square } });
        Assert.That(ColorAt(640, 360), Is.EqualTo(_red));
        // Each row yields one colour channel. From pure red come 0.2 red and 0.4 green, and the
        // fourth number of the last row supplies 0.6 blue, although the sprite has none. In bytes
        // that is 51, 102, 153, or #336699.
        mood.Matrix = new(new(0.2f, 0, 0, 0), new(0.4f, 0, 0, 0), new(0, 0, 0, 0.6f));
        Assert.That(ColorAt(640, 360), Is.EqualTo(Color.Hex("#336699")));
    }

    /// <summary>Light is added to the colours behind it. The result must be the same with and without a mask or baking, also when the light is faded.</summary>
    [Test]
    public void Light_looks_the_same_wherever_it_is_drawn([Values] bool baked, [Values] bool masked, [Values(1, 0.5f)] float alpha)
    {
        var light = new Picture
        {
            Sprite = new Sprite(Texture.Paint("light", 8, 8, static canvas => canvas.Clear(new SKColor(200, 100, 40)))),
            IsAdditive = true,
        };
        // The alpha belongs to the group and not to the picture, so fading has to reach the light
        // through the baking and the mask as well.
        var group = new SceneObject { Components = { new CanvasGroup { Alpha = alpha } }, Children = { Place(light, 100) } };
        group.Rect.Fill();
        if (baked)
            group.Components.Add(new Baked());
        if (masked)
            group.Components.Add(new Mask { Corner = 10 });
        var ground = Place(new Picture { Color = Color.Hex("#646464") }, 100);
        Show(new SceneObject("screen") { Components = { new Canvas() }, Children = { ground, group } });
        var color = ColorAt(50, 50);
        // The ground is 100 in each channel. At full alpha red would reach 300 and is capped at
        // 255, at half it is 200. Blue becomes 140 or 120 and never reaches the cap.
        Assert.That(color.R * 255, Is.EqualTo(Math.Min(255, 100 + 200 * alpha)).Within(2));
        Assert.That(color.B * 255, Is.EqualTo(100 + 40 * alpha).Within(2));
    }

    [Test]
    public void Particles_follow_changes_while_they_fly()
    {
        var particles = new Particles { Bursts = [new Burst(0, 10)], Duration = 1, Loops = false, Lifetime = new(2), Speed = new(0) };
        Show(new SceneObject("stage") { Components = { new Camera() }, Children = { new SceneObject { Components = { particles } } } });
        Host.AdvanceSeconds(0.5);
        Assert.That(particles.Count, Is.EqualTo(10));
        particles.Rate = 60;
        Host.AdvanceSeconds(0.25);
        // The burst of 10 is still alive, and 60 a second for 0.25 seconds adds 15. Frame timing
        // can shift the count by one.
        Assert.That(particles.Count, Is.EqualTo(25).Within(1));
        particles.Rate = 0;
        Host.AdvanceSeconds(2.5);
        // After 2.5 seconds without new particles, even the youngest has outlived its 2 seconds.
        Assert.That(particles.Count, Is.Zero);
    }

    /// <summary>A growing picture is scaled with a fast method, and drawn in full quality afterwards. Both must cover the same area.</summary>
    [Test]
    public void What_grows_fills_its_place_in_every_frame()
    {
        var texture = Texture.Paint("halves", 100, 100, static canvas =>
        {
            canvas.Clear((SKColor)_red);
            // Limits the second Clear to the right half, so that the left one stays red.
            canvas.ClipRect(new SKRect(50, 0, 100, 100));
            canvas.Clear((SKColor)_blue);
        });
        var item = Place(new Picture { Sprite = new Sprite(texture) }, 100);
        Show(new SceneObject("screen") { Components = { new Canvas() }, Children = { item } });
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        for (int frame = 0; frame < 40; frame++)
        {
            // Grows from 100 to 300 in 20 frames and then stands still, so that both ways of
            // scaling are seen.
            int size = 100 + 10 * Math.Min(frame, 20);
            item.Rect.SizeDelta = new(size);
            Host.Advance();
            Host.Painter.Paint(surface.Canvas, 1280, 720);
            using var pixels = surface.PeekPixels();
            // Just inside the left edge, on both sides of the seam, just inside the right edge and
            // just outside it. At size 150 these are 2, 70, 80, 147 and 153.
            int[] places = [2, size / 2 - 5, size / 2 + 5, size - 3, size + 3];
            Assert.That(
                places.Select(x => pixels.GetPixelColor(x, 720 - size / 2)), Is.EqualTo(new SKColor[] { _red, _red, _blue, _blue, Color.Black }),
                $"frame {frame}");
        }
        // Nothing is compared here: painting something this narrow just must not throw.
        item.Rect.SizeDelta = new(0.3f, 300);    // less than a pixel
        Host.Advance();
        Host.Painter.Paint(surface.Canvas, 1280, 720);
    }

    /// <summary>While an object moves, the others are cached as images. These must be updated as soon as one of the others changes.</summary>
    [Test]
    public void Still_things_under_dust_change_at_once()
    {
        // All boxes share the lower left corner and shrink from 700 to 300, so each leaves a strip
        // of the one before it visible.
        var boxes = Enumerable.Range(0, 5).Select(i => Place(new Picture { Color = i % 2 == 0 ? _red : _blue }, 700 - i * 100)).ToArray();
        var mover = Place(new Picture { Color = _green.WithAlpha(0.5f) }, 720);
        var above = Place(new Picture { Color = Color.White.WithAlpha(0.3f) }, 300);
        // The moving square lies between still things, so there are some to cache both below and
        // above it.
        var root = new SceneObject("screen") { Components = { new Canvas() }, Children = { boxes[0], boxes[1], boxes[2], boxes[3], mover, above, boxes[4] } };
        Show(root);
        Action[] changes =
        [
            () => { }, () => boxes[1].Get<Picture>()!.Color = Color.White, () => boxes[2].Destroy(), () => root.Children.Move(boxes[3], 0),
            () => above.Rect.AnchoredPosition += new Vector2(40, 0), () => boxes[4].Active = false,
        ];
        foreach (var change in changes)
        {
            change();
            for (int frame = 0; frame < 30; frame++)
            {
                // Differs from the frame before each time, so the square never counts as still.
                mover.Rect.AnchoredPosition = new(frame % 7, 0);
                Host.Advance();
                // Painted in each frame, also in those that aren't compared, because the cached
                // images depend on the paints before. Frame 0 checks the change at once, 10 and 20
                // check what is kept later.
                using var seen = Host.Picture();
                if (frame % 10 != 0)
                    continue;
                byte[] anew = Snapshot.Screen().ReadPixels(), kept = new byte[anew.Length];
                CopyUpright(seen, kept);
                // A difference of 2 in a channel is allowed, as blending in several steps rounds
                // differently from a single repaint.
                Assert.That(Enumerable.Range(0, anew.Length).Max(i => Math.Abs(anew[i] - kept[i])), Is.LessThanOrEqualTo(2),
                    $"unlike a complete repaint after change {Array.IndexOf(changes, change)}, frame {frame}");
            }
        }
    }

    /// <summary>
    /// Brings a picture into the form that ReadPixels returns: RGBA, not multiplied by alpha, lower
    /// row first. The array must hold four bytes for each pixel. Of 720 rows, row 0 goes to row
    /// 719.
    /// </summary>
    private static void CopyUpright(SKImage picture, byte[] pixels)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        picture.PeekPixels().ReadPixels(bitmap.PeekPixels());
        for (int y = 0; y < picture.Height; y++)
            bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, bitmap.RowBytes).CopyTo(pixels.AsSpan((picture.Height - 1 - y) * bitmap.RowBytes));
    }

    private static void ShowOnScreen(Picture picture, float size) =>
        Show(new SceneObject("screen") { Components = { new Canvas() }, Children = { Place(picture, size) } });

    /// <summary>A square in the lower left corner.</summary>
    private static SceneObject Place(Picture picture, float size)
    {
        var item = new SceneObject { Components = { picture } };
        item.Rect.Anchor = Vector2.Zero;
        item.Rect.Pivot = Vector2.Zero;
        item.Rect.SizeDelta = new(size);
        return item;
    }

    /// <summary>A square on the stage, two units wide.</summary>
    private static SceneObject MakeSquare(Color color, string layer, int order, float x)
    {
        // 200 pixels at 100 pixels a unit make the two units.
        var texture = Texture.Paint("square", 200, 200, canvas => canvas.Clear((SKColor)color));
        return new SceneObject
        {
            Components = { new StageSprite { Sprite = new Sprite(texture), Layer = layer, Order = order } },
            Rect = { LocalPosition = new(x, 0) },
        };
    }

    /// <summary>
    /// Advances the host by a frame, so a change made just before the call is visible. The row is
    /// turned over for Skia: y = 50 in a picture 720 high is row 669. Alpha is dropped.
    /// </summary>
    private Color ColorAt(int x, int y)
    {
        Host.Advance();
        using var picture = Host.Picture();
        var pixel = picture.PeekPixels().GetPixelColor(x, picture.Height - 1 - y);
        return new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
    }
}
