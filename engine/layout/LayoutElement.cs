namespace Corvelle.Engine;

/// <summary>Sets the size of an object for the layout group above it. Values that aren't set are taken from the object's content.</summary>
public sealed class LayoutElement : Component
{
    private float? _minWidth, _minHeight, _preferredWidth, _preferredHeight, _flexibleWidth, _flexibleHeight;

    public float? MinWidth { get => _minWidth; set => Set(ref _minWidth, value); }

    public float? MinHeight { get => _minHeight; set => Set(ref _minHeight, value); }

    public float? PreferredWidth { get => _preferredWidth; set => Set(ref _preferredWidth, value); }

    public float? PreferredHeight { get => _preferredHeight; set => Set(ref _preferredHeight, value); }

    /// <summary>The object's share of the remaining space if the group uses <see cref="ChildSize.Fit"/>: 1 unless set, 0 for none.</summary>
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
