namespace Corvelle;

/// <summary>In which order a list is shown: several names, one of them chosen.</summary>
internal sealed class AIOFilters : VantorUI
{
    public event Action<AIOFilters>? OnCurrentFilterChangeEvent;

    public List<string> Filters { get; private set; } = [];

    public bool FiltersAreSet { get; private set; }

    public int CurrentFilterIndex { get; private set; }

    public string CurrentFilterName => Filters[CurrentFilterIndex];

    public static string GetDisplayNameForFilter(string filterName) => i18n.GetInstance().getTranslation($"AIO_FILTER_{filterName.ToUpperInvariant()}");

    public string GetDisplayNameForFilter(int filterIndex) => Has(filterIndex) ? GetDisplayNameForFilter(Filters[filterIndex]) : "filter error name";

    public void SetFilters(List<string> filters)
    {
        Filters = filters;
        FiltersAreSet = true;
        CurrentFilterIndex = 0;
        OnCurrentFilterChangeEvent?.Invoke(this);
    }

    public void SelectFilter(int index)
    {
        if (!Has(index))
            return;
        CurrentFilterIndex = index;
        OnCurrentFilterChangeEvent?.Invoke(this);
    }

    private bool Has(int index) => index >= 0 && index < Filters.Count;
}
