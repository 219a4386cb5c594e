using Corvelle.Engine;

namespace Corvelle;

internal sealed class TweenUIColor : TweenUITimed
{
    internal Color _origin = Color.White;
    internal Color _destination = Color.White;

    /// <summary>Always begins with the colour of the end that it comes from, instead of the current colour.</summary>
    internal bool _alwaysResetColor;

    private ColorGraphic _colorGraphic;

    protected override void OnCreate() => _colorGraphic = new(Owner.Get<Picture>(), Owner.Get<StageSprite>(), Owner.Get<Label>());

    protected override Action<float> Begin(bool forward)
    {
        var (origin, to) = forward ? (_origin, _destination) : (_destination, _origin);
        var from = _alwaysResetColor ? origin : _colorGraphic.Color;
        return time => _colorGraphic.Color = time >= 1 ? to : Color.Lerp(from, to, time);
    }

    /// <summary>The graphics of an object that have a colour.</summary>
    internal readonly record struct ColorGraphic(Picture? _image, StageSprite? _spriteRenderer, Label? _label)
    {
        public Color Color
        {
            get => _image?.Color ?? _spriteRenderer?.Color ?? _label?.Color ?? new(1, 0, 1);
            set
            {
                foreach (var graphic in new Graphic?[] { _image, _spriteRenderer, _label })
                {
                    if (graphic != null)
                        graphic.Color = value;
                }
            }
        }
    }
}
