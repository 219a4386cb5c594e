namespace Corvelle;

/// <summary>Tabs of which one at most is chosen.</summary>
internal class TabsWidget : VantorUI
{
    private readonly List<TabButton> _buttonList = [];

    public event Action<TabButton>? OnButtonSelectEvent;

    public TabButton? CurrentButtonSelected { get; private set; }

    /// <summary>The tab that looks selected. Unlike <see cref="CurrentButtonSelected"/> it may only have been drawn like this.</summary>
    public TabButton? Marked => _buttonList.Find(static button => button.IsSelected);

    public void RegisterButton(TabButton button)
    {
        if (!_buttonList.Contains(button))
            _buttonList.Add(button);
    }

    public void SelectButton(string id) => _buttonList.Find(button => button.ID == id)?.Select(displayWindow: true);

    /// <summary>Called when a tab is selected. All others hide their pages, selected or not, so that no other page is open at the start.</summary>
    public void OnSelectButton(TabButton? button)
    {
        foreach (var other in _buttonList.Where(other => other != button).ToArray())
            other.UnselectTab(hideWindow: true);
        CurrentButtonSelected = button;
        if (button != null)
            OnButtonSelectEvent?.Invoke(button);
    }

    public void UnselectCurrentSelected(bool hideWindow) => CurrentButtonSelected?.Unselect(hideWindow);

    public void Clear() => _buttonList.DestroyAll();
}
