using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Keeps the proportions of a rectangle: one side follows the other. Switched off, the last size stays.</summary>
public sealed class AspectFitter : Component
{
    private float _ratio = 1;
    private LeadingSide _leads;

    /// <summary>Width by height.</summary>
    public float Ratio { get => _ratio; set => Set(ref _ratio, value); }

    public LeadingSide Leads { get => _leads; set => Set(ref _leads, value); }

    // An empty picture may have set a ratio of 0, infinity or NaN.
    internal bool IsUsable => Enabled && _ratio > 0 && float.IsFinite(_ratio);

    internal Vector2 Fit(Vector2 size) =>
        _leads == LeadingSide.Width ? size with { Y = size.X / _ratio } : size with { X = size.Y * _ratio };

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Owner != null)
            Layout.Changed(Owner);
    }
}

public enum LeadingSide { Width, Height }
