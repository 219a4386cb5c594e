using Corvelle.Engine;

namespace Corvelle;

/// <summary>Somebody's face, to press.</summary>
internal sealed class AIOCharactersTabButton : TabButton
{
    public const float Size = 128;

    internal Picture? _thumbnailImage;

    private Character? _character;

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var (picture, veil, ring) = (new Picture(), new Picture { CatchesPointer = false }, Surround.Ring(Look.CardCorner));
        var button = new Button { Clicked = static () => PlaySoundOneShot(InterfaceSounds.Tab) };
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        var tab = new AIOCharactersTabButton
        {
            _thumbnailImage = picture,
            _image = veil,
            _spriteBehaviour = SpriteBehaviour.Colorize,
            _colorOn = Color.Clear,
            _colorOff = Look.Saltlight.Night.WithAlpha(0.5f),
            _canSelectOnStart = false,
            _deactivateObjectByDefaultOnHide = false,
        };
        var face = Look.Framed("Face", picture, mark: 48).Filling();
        face.Children.Add(new SceneObject("Veil") { Components = { veil } }.Filling());
        return new SceneObject("Character") { Components = { new HitArea(), ring, button, tab }, Children = { face } }.Sized(Size, Size);
    }

    public void SetCharacter(Character character)
    {
        _character = character;
        ID = character.MachineName;
        _thumbnailImage?.Color = Color.White.WithAlpha(0);
        character.GetAsyncTabIconSprite(sprite =>
        {
            if (Alive(this) && character == _character)
                _thumbnailImage.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
        });
    }
}
