using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fills the picture beside it in two seconds.</summary>
internal sealed class ImageFill : VantorComponent
{
    private const float Seconds = 2;

    public void FillItStart()
    {
        if (Owner.Get<Picture>() is { } image)
            StartRoutine("fill", Tween.Value(0, 1, Seconds, fill => image.Fill = fill, Ease.Linear));
    }
}
