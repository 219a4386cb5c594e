namespace Corvelle.Engine;

/// <summary>Clips everything below to its rectangle, for drawing and for the pointer.</summary>
public sealed class Mask : Component
{
    private float _corner;

    /// <summary>Radius of the corners, in canvas units.</summary>
    public float Corner
    {
        get => _corner;
        set
        {
            _corner = value;
            if (Owner != null)
                Owner.Touch();
        }
    }
}
