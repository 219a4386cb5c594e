using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Cuts whatever the picture of its object shows to the object's proportions, instead of stretching it.</summary>
internal sealed class CropToFit(Picture picture) : Component
{
    private Sprite? _whole;
    private Sprite? _cut;
    private Vector2 _size;

    /// <summary>Which part is kept of a picture that is too wide: 0 the left, 1 the right.</summary>
    public float Side
    {
        get;
        set => (field, _size) = (value, default);        // it is cut anew
    } = 0.5f;

    /// <summary>The same for one that is too high: 0 its foot, 1 its top.</summary>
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
