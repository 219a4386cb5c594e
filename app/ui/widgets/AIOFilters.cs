/*
 * Keeps a list of orders and the index of the current one. Template connects the button to
 * ShowDropdown, which makes an item for each filter; a picked item goes through SelectFilter to
 * Choose, which stores the index, updates the button and raises the event. SetFilters ends in
 * Choose as well, so listeners are also told when a new list arrives.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Selects the order of a list: a button with the name of the current order, which opens a dropdown with all of them.</summary>
internal sealed class AIOFilters : VantorUI
{
    internal DropDownFullscreenWidget _dropdown = null!;
    internal SceneObject _button = null!;
    internal Label _buttonLabel = null!;

    public event Action<AIOFilters>? OnCurrentFilterChangeEvent;

    public List<string> Filters { get; private set; } = [];

    public bool FiltersAreSet { get; private set; }

    public int CurrentFilterIndex { get; private set; }

    /// <summary>
    /// Needs a list with entries: before SetFilters the index is 0 and the list is empty, so
    /// reading this throws.
    /// </summary>
    public string CurrentFilterName => Filters[CurrentFilterIndex];

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var label = new Label();
        var button = Theme.Button("Order", null, ButtonKind.Words, words: label).Sized(height: Theme.SmallHeight);
        var face = button.Find("Face")!.Arranged(padding: new(Theme.SmallGap, 0));
        face.Children.Add(Theme.Image(IconName.Down, 28, Theme.SecondaryTextColor).Sized(28));
        var dropdown = DropDownFullscreenWidget.Template(button);
        var filters = new AIOFilters { _dropdown = dropdown.Get<DropDownFullscreenWidget>()!, _button = button, _buttonLabel = label };
        button.Get<Button>()!.Clicked += filters.ShowDropdown;
        // Stays hidden until ShowChoice finds more than one filter.
        button.Active = false;
        return Theme.Row(nameof(AIOFilters), 0, button, new SceneObject("Orders") { Children = { dropdown } }.Sized(0, 0))
            .Arranged(padding: new(0, Right: -Theme.SmallGap, 0, 0)).With(filters);    // aligns the button's icon with the edge of the page
    }

    public static string GetDisplayNameForFilter(string filterName) => i18n.Translate($"AIO_FILTER_{filterName.ToUpperInvariant()}");

    /// <summary>
    /// The fixed text lets ShowChoice run with an empty list, where index 0 has no entry.
    /// </summary>
    public string GetDisplayNameForFilter(int filterIndex) => Has(filterIndex) ? GetDisplayNameForFilter(Filters[filterIndex]) : "filter error name";

    public void SetFilters(List<string> filters)
    {
        // The caller's list is kept, not copied, so later changes to it appear at the next opening
        // of the dropdown.
        Filters = filters;
        FiltersAreSet = true;
        Choose(0);
    }

    public void SelectFilter(int index)
    {
        // An index outside the list is ignored and raises no event.
        if (Has(index))
            Choose(index);
    }

    protected override void OnLocalizeEventHandler()
    {
        // Items in an open dropdown still have names in the old language; the next opening makes
        // them anew.
        _dropdown.Hide();
        ShowChoice();
    }

    private bool Has(int index) => index >= 0 && index < Filters.Count;

    private void Choose(int index)
    {
        CurrentFilterIndex = index;
        // The button is updated before the event, so listeners find the new state complete.
        ShowChoice();
        OnCurrentFilterChangeEvent?.Invoke(this);
    }

    private void ShowChoice()
    {
        _button.Active = Filters.Count > 1;     // no button when there is only one order
        _buttonLabel.Text = GetDisplayNameForFilter(CurrentFilterIndex);
    }

    private void ShowDropdown()
    {
        _dropdown.Clear();
        for (int i = 0; i < Filters.Count; i++)
        {
            var item = DropDownButtonWidget.Template();
            item.Get<DropDownButtonWidget>()!.Offer(GetDisplayNameForFilter(i), i, i == CurrentFilterIndex, Choose);
            _dropdown.AddItem(Filters[i], item);
        }
        _dropdown.Show();
    }

    private void Choose(DropDownButtonWidget option)
    {
        _dropdown.Hide();
        SelectFilter(option.Index);
    }
}
