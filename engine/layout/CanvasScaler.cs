using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Scales a root canvas, so that an area of <see cref="Reference"/> units always fits into the window.</summary>
public sealed class CanvasScaler : Component
{
    private Vector2 _reference = new(2208, 1242);

    public Vector2 Reference
    {
        get => _reference;
        set
        {
            if (value.X <= 0 || value.Y <= 0)
                throw new ArgumentException($"A canvas of {value.X} × {value.Y} units can't be seen.");
            _reference = value;
            if (Owner != null)
                Owner.Get<Canvas>()?.Fit();
        }
    }

    protected override void OnActivate() => Owner.Get<Canvas>()?.Fit();
}
