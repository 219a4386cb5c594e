/*
 * Listens to the clicks of the items passed to AddButton and folds the previously selected item
 * when another one is clicked, until Clear unsubscribes from the items and destroys them.
 */
namespace Corvelle;

/// <summary>Keeps at most one item of a list selected.</summary>
internal class AiOVerticalScrollRectButtonsController : VantorUI
{
    protected readonly List<AIOVerticalScrollRectButtonItem> _buttonsList = [];
    protected AIOVerticalScrollRectButtonItem? _selectedButton;

    public void AddButton(AIOVerticalScrollRectButtonItem? button)
    {
        if (button == null)
            return;
        _buttonsList.Add(button);
        button.OnClickEvent += OnClick;
    }

    /// <summary>Destroys all items.</summary>
    public void Clear()
    {
        foreach (var button in _buttonsList)
        {
            button.OnClickEvent -= OnClick;
            button.Owner.Destroy();
        }
        _buttonsList.Clear();
        _selectedButton = null;
    }

    private void OnClick(AIOVerticalScrollRectButtonItem button)
    {
        // UnSelect has to come before Select: if the selected item is clicked again, both calls
        // reach the same item, and it must end up unfolded.
        _selectedButton?.UnSelect();
        _selectedButton = button;
        button.Select();
    }
}
