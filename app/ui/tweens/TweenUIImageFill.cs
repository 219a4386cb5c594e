/*
 * Gives its base class a function that moves the fill of the picture on its object towards the end
 * value of the chosen direction.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class TweenUIImageFill : TweenUITimed
{
    internal float _origine;
    internal float _destination = 1;
    private Picture _image = null!;

    protected override void OnCreate() => _image = Owner.Get<Picture>() ?? throw new InvalidOperationException($"\"{Owner.Name}\" has no picture to fill.");

    protected override Action<float> Begin(bool forward)
    {
        // The fill is read once per start, so turning back at 0.4 continues from 0.4.
        var (from, to) = (_image.Fill, forward ? _destination : _origine);
        return time => _image.Fill = float.Lerp(from, to, time);
    }
}
