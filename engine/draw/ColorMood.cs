namespace Corvelle.Engine;

/// <summary>A colour mood that many sprites share. It may change in every frame.</summary>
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
