/*
 * Pins down the interface helpers by exact numbers: pivots, visibility words, sprite fades and
 * crops, shakes, scroll positions and angles. Tests of layout or motion build a small tree of
 * SceneObjects and hand it to Show; those with motion then step time with Host.Advance, so that
 * they can look at the state between steps. The remaining tests call a helper and compare its
 * result directly.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class InterfaceToolkitTests : AppTest
{
    /// <summary>
    /// Words are matched by case, so "Top" ends at the centre like "center-vertical". The scale of
    /// 2 matters: moving the pivot by half the width of 100 shifts the rectangle by 100, not 50,
    /// and the position has to make up for that.
    /// </summary>
    [TestCase("topleft", 0, 1)]
    [TestCase("right", 1, 0.5f)]
    [TestCase("center-vertical", 0.5f, 0.5f)]
    [TestCase("Top", 0.5f, 0.5f)]
    public void A_pivot_moves_and_its_rectangle_stays(string word, float x, float y)
    {
        var item = new SceneObject();
        (item.Rect.SizeDelta, item.Rect.Scale, item.Rect.AnchoredPosition) = (new(100, 60), new(2), new(7, 9));
        Show(item);
        var center = item.Rect.WorldCenter;
        item.Rect.SetPivotAligment(word);
        Assert.That((item.Rect.Pivot, item.Rect.WorldCenter), Is.EqualTo((new Vector2(x, y), center)));
    }

    /// <summary>
    /// Only the exact word "hidden" hides; another spelling or null shows the object.
    /// </summary>
    [TestCase("hidden", false)]
    [TestCase("Hidden", true)]
    [TestCase(null, true)]
    public void A_word_shows_or_hides(string? word, bool expected)
    {
        var item = new SceneObject();
        item.SetVisibility(word);
        Assert.That(item.Active, Is.EqualTo(expected));
    }

    [Test]
    public void A_sprite_is_there_at_once_and_fades_in_from_the_present_colour()
    {
        var picture = new Picture { Color = Color.White.WithAlpha(0) };
        var sprite = new Sprite(Texture.Paint("dot", 2, 2, static _ => { }));
        Show(new SceneObject { Components = { picture } });
        int done = 0;
        // Both calls count in the same variable, so the final 1 means that just one of them
        // reported back. The null sprite must not disturb the fade started next.
        picture.DisplayAsyncSprite(null, () => done++, 1, 0.2f);
        picture.DisplayAsyncSprite(sprite, () => done++, 1, 0.2f);
        Assert.That((picture.Sprite, picture.Color.A), Is.EqualTo((sprite, 0)));
        Host.Advance(4);
        // Four steps in, the fade has to be part way, which rules out a jump to the end.
        Assert.That(picture.Color.A, Is.InRange(0.2f, 0.6f));
        Host.Advance(10);
        Assert.That((picture.Color.A, done), Is.EqualTo((1, 1)));
    }

    /// <summary>
    /// The texture is 1000 by 500. A square picture takes 500 by 500, and half of the 500 spare
    /// columns gives x = 250. A picture of 3 to 1 takes 1000 by 333.3, and there y is the entire
    /// spare height of 166.7, not half of it.
    /// </summary>
    [TestCase(300, 300, 250, 0, 500, 500)]
    [TestCase(600, 200, 0, 166.7f, 1000, 333.3f)]
    public void A_sprite_is_cropped_to_the_shape_of_its_picture(float width, float height, float x, float y, float cropWidth, float cropHeight)
    {
        var picture = new Picture();
        _ = new SceneObject { Components = { picture } };
        picture.Rect.SizeDelta = new(width, height);
        var crop = ExtensionMethods.GetCropSpriteRect(new Sprite(Texture.Paint("wide", 1000, 500, static _ => { })), picture, 0.5f);
        Assert.That(new[] { crop.X, crop.Y, crop.Width, crop.Height }, Is.EqualTo(new[] { x, y, cropWidth, cropHeight }).Within(0.1));
    }

    [Test]
    public void A_texture_is_cropped_to_what_lies_inside_it()
    {
        // The red byte of pixel i is i * 20, so each value tells which pixel it came from.
        byte[] pixels = [.. Enumerable.Range(0, 9).SelectMany(static i => new byte[] { (byte)(i * 20), 0, 0, 255 })];
        var source = Texture.FromPixels("nine", 3, 3, pixels);
        // Columns -1 to 1 shrink to 0 and 1, rows 1 to 9 to 1 and 2. That leaves pixels 3, 4, 6
        // and 7, hence red values 60, 80, 120 and 140.
        var part = ExtensionMethods.CropTexture(source, -1, 1, 3, 9)!;
        Assert.That((part.Width, part.Height), Is.EqualTo((2, 2)));
        Assert.That(part.ReadPixels().Where(static (_, i) => i % 4 == 0), Is.EqualTo(new byte[] { 60, 80, 120, 140 }));
        Assert.That(ExtensionMethods.CropTexture(source, 3, 0, 5, 5), Is.Null);
    }

    [Test]
    public void A_shake_stays_around_its_place_of_rest_and_ends_there()
    {
        // Away from the origin, so that a shake around zero or one ending there would show.
        var rest = new Vector2(400, -300);
        var item = new SceneObject();
        item.Rect.AnchoredPosition = rest;
        Show(item);
        int done = 0;
        item.Shake(4, 10, 10, 0.8f, () => done++);
        // Would add 100 if it ever finished, so done == 1 shows that the first shake ended once
        // and this one never reported.
        item.Shake(4, 10, 10, 0.8f, () => done += 100);
        float farthest = 0;
        for (int i = 0; i < 60; i++)
        {
            farthest = Math.Max(farthest, Vector2.Distance(item.Rect.LocalPosition, rest));
            Host.Advance();
        }
        // A swing of 10 on both axes reaches at most the root of 200, about 14.14.
        Assert.That(farthest, Is.InRange(7, 14.2f));
        Assert.That((item.Rect.LocalPosition, done), Is.EqualTo((rest, 1)), "a second shake of the same object does nothing");
    }

    /// <summary>
    /// The position 1 is the top of the list and 0 its end. Half way down, the two scroll classes
    /// give 0.4 and 0.3 for the same content and viewport, so one cannot stand in for the other.
    /// </summary>
    [TestCase(0, 1, 1)]
    [TestCase(500, 0.4f, 0.3f)]
    [TestCase(1000, 0, 0)]
    public void A_list_scrolls_to_its_child(float down, float expected, float expectedInPage)
    {
        var child = new SceneObject("child");
        child.Rect.Anchor = new(0.5f, 1);
        child.Rect.AnchoredPosition = new(0, -down);
        var content = new SceneObject("content") { Children = { child } };
        (content.Rect.SizeDelta, content.Rect.Pivot) = (new(100, 1000), new(0.5f, 1));
        var view = new ScrollView { Content = content };
        var item = new SceneObject("view") { Components = { view }, Children = { content } };
        var page = new AIOVerticalScrollRect { viewport = item.Rect, content = content.Rect };
        item.Components.Add(page);
        Show(item);
        Assert.That(view.GetVerticalNormalizedPositionToBringChildIntoView(child), Is.EqualTo(expected).Within(1e-5));
        Assert.That(page.GetVerticalNormalizedPositionToBringChildIntoView(child), Is.EqualTo(expectedInPage).Within(1e-5));
    }

    /// <summary>
    /// Straight up is where counting starts and y points upwards. The right is 270 and not -90, as
    /// the result is kept positive.
    /// </summary>
    [TestCase(-1, 0, 90)]
    [TestCase(1, 0, 270)]
    [TestCase(0, -1, 180)]
    public void Directions_are_counted_from_above_to_the_left(float x, float y, float expected) =>
        Assert.That(ExtensionMethods.Angle360(Vector2.Zero, new(x, y)), Is.EqualTo(expected).Within(0.01));
}
