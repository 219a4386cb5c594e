/*
 * Builds a square tab from a coloured ground, a portrait with a placeholder and a ring for
 * keyboard focus. Template joins these parts but leaves them without a character. SetCharacter
 * then supplies the ID, the two ground colours and the portrait, which arrives through a callback.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab with the portrait of a character.</summary>
internal sealed class AIOCharactersTabButton : TabButton
{
    public const float Size = 128;

    internal Picture? _thumbnailImage;

    private Character? _character;

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var picture = new Picture();
        var ground = new Picture { CatchesPointer = false };
        var ring = OuterEffect.Ring(Theme.CardCorner);
        var button = new Button { Clicked = static () => PlaySoundOneShot(InterfaceSounds.Tab) };
        // The ring appears only if the button was selected by keys, not after a click.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        var tab = new AIOCharactersTabButton
        {
            _thumbnailImage = picture,
            _image = ground,
            _spriteBehaviour = SpriteBehaviour.Colorize,
            _canSelectOnStart = false,
            _deactivateObjectByDefaultOnHide = false,
        };
        var face = new SceneObject("Face")
        {
            Components = { new Mask { Corner = Theme.CardCorner } },
            Children = { new SceneObject("Ground") { Components = { ground } }.Filling(), Theme.PictureWithPlaceholder(picture, mark: 48) },
        }.Filling();
        return new SceneObject("Character") { Components = { new HitArea(), ring, button, tab }, Children = { face } }.Sized(Size, Size);
    }

    public void SetCharacter(Character character)
    {
        _character = character;
        ID = character.MachineName;
        var colors = Theme.Of(character.Universe.MachineName);
        (_colorOn, _colorOff) = (colors.Main, colors.Paper);
        // The colours have just been replaced, so the ground is painted here for the present state
        // instead of waiting for the next selection.
        _image!.Color = IsSelected ? _colorOn : _colorOff;
        // Transparent until the new portrait arrives, so that an earlier one isn't seen with the
        // new colours.
        _thumbnailImage?.Color = Color.White.WithAlpha(0);
        character.GetAsyncTabIconSprite(sprite =>
        {
            // By now the tab may be gone or may have been given another character; a portrait that
            // comes too late is dropped.
            if (Alive(this) && character == _character)
                _thumbnailImage.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        });
    }
}
