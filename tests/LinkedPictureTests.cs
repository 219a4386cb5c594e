/*
 * Checks that uiSpriteLinker has a picture for each UISprite name, and that an ImageExtended on
 * show takes over a changed picture once the linker announces it.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class LinkedPictureTests : AppTest
{
    private static readonly Sprite _other = new(Texture.FromPixels("other", 1, 1, [255, 0, 0, 255]));

    [Test]
    public void Every_name_has_a_picture([Values] bool single)
    {
        // The settings are read after the restart, so the linker is that of the app variant under
        // test.
        RestartApp(single);
        var linker = ConfigSettings.Settings.uiSpriteLinker;
        foreach (var id in Enum.GetValues<UISprite>())
            Assert.That(linker.GetSprite(id)?.Sprite, Is.Not.Null, $"{id} has no picture");
    }

    [Test]
    public void A_picture_follows_what_stands_behind_its_name_once_that_is_told()
    {
        var image = new ImageExtended { _spriteID = UISprite.AiO_Universe_Jewel_Choice };
        Show(new SceneObject("Jewel") { Components = { image } });
        Host.Advance();
        var linker = ConfigSettings.Settings.uiSpriteLinker;
        Assert.That(image.Sprite, Is.Not.Null);
        linker.SetSprite(UISprite.AiO_Universe_Jewel_Choice, _other);
        Assert.That(image.Sprite, Is.Not.EqualTo(_other));
        // SetSprite alone leaves the shown image as it was; this call passes the new picture on,
        // without waiting for another frame.
        linker.SetDirtyManual();
        Assert.That(image.Sprite, Is.EqualTo(_other));
        image.SpriteID = UISprite.Button_On;
        linker.GetSprite(UISprite.AiO_Universe_Jewel_Choice)!.Sprite = null;
        Assert.That(image.Sprite, Is.Not.Null, "the image shows another sprite id by now, so it keeps its picture");
    }
}
