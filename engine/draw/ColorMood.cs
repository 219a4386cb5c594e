namespace Corvelle.Engine;

/// <summary>A change of colours that many sprites share, for the mood of a scene. It may be set in every frame.</summary>
public sealed class ColorMood
{
    private ColorMatrix _matrix = ColorMatrix.Identity;

    public ColorMatrix Matrix
    {
        get => _matrix;
        set
        {
            if (_matrix == value)
                return;
            _matrix = value;
            Version++;
            Host.Current.Painter.IsTouched = true;
        }
    }

    internal int Version { get; private set; }
}
