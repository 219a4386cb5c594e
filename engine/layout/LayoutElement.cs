namespace Corvelle.Engine;

/// <summary>Tells the layout group above how large an object is to be. What isn't set is asked of its content.</summary>
public sealed class LayoutElement : Component
{
    private float? _minWidth, _minHeight, _preferredWidth, _preferredHeight, _flexibleWidth, _flexibleHeight;

    public float? MinWidth { get => _minWidth; set => Set(ref _minWidth, value); }

    public float? MinHeight { get => _minHeight; set => Set(ref _minHeight, value); }

    public float? PreferredWidth { get => _preferredWidth; set => Set(ref _preferredWidth, value); }

    public float? PreferredHeight { get => _preferredHeight; set => Set(ref _preferredHeight, value); }

    /// <summary>Its share of the room that is left when a group fits its children in: 1 unless set, 0 takes nothing.</summary>
    public float? FlexibleWidth { get => _flexibleWidth; set => Set(ref _flexibleWidth, value); }

    /// <inheritdoc cref="FlexibleWidth"/>
    public float? FlexibleHeight { get => _flexibleHeight; set => Set(ref _flexibleHeight, value); }

    private void Set(ref float? field, float? value)
    {
        if (field == value)
            return;
        field = value;
        if (Owner != null)
            Layout.Changed(Owner);
    }
}
