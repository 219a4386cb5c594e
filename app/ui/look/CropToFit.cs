using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Crops a picture to the proportions of its object, instead of stretching it.</summary>
internal sealed class CropToFit(Picture picture) : Component
{
    private Sprite? _whole;
    private Sprite? _cut;
    private Vector2 _size;

    /// <summary>Which part is kept of a picture that is too wide: 0 the left, 1 the right.</summary>
    public float Side
    {
        get;
        set => (field, _size) = (value, default);        // clears the size, so that the picture is cropped again
    } = 0.5f;

    /// <summary>Which part is kept of a picture that is too high: 0 the bottom, 1 the top.</summary>
    public float Height { get; init; } = 1;

    protected override void OnAfterFrame()
    {
        if (picture.Sprite == null || (picture.Sprite == _cut && Rect.Size == _size))
            return;
        if (picture.Sprite != _cut)
            _whole = picture.Sprite;
        _size = Rect.Size;
        picture.Sprite = _cut = new Sprite(_whole!.Texture, ExtensionMethods.GetCropSpriteRect(_whole, picture, Side, Height));
    }
}
