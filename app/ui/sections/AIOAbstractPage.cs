namespace Corvelle;

/// <summary>A page of the menu. It may have pages of its own, one of them shown.</summary>
internal abstract class AIOAbstractPage : UI_SelectionWindow
{
    public event Action? OnCurrentSubPageChanged;

    public UI_SelectionWindow? CurrentSubPage { get; private set; }

    public override AIOVerticalScrollRect? CurrentScrollRect => CurrentSubPage == null ? _verticalScrollRect : CurrentSubPage.CurrentScrollRect;

    public void TriggerSubPageChanged(UI_SelectionWindow? subPage)
    {
        if (subPage == CurrentSubPage)
            return;
        CurrentSubPage = subPage;
        OnCurrentSubPageChanged?.Invoke();
    }
}
