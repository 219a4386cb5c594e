/*
 * Puts the rows of ProfileRows into a scrolling list and moves to the current save after each
 * refresh; Build has to run before Show and OnCreate, because both use the rows that it creates.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Settings page with the list of saves, in the single-story app.</summary>
internal sealed class UI_Profiles : UI_SelectionWindow
{
    private ProfileRows _rows = null!;

    public override void Show()
    {
        TrackNavigationEvent("Settings", "Profile", null);
        // This refresh also raises Refreshed when it is done, so opening the page scrolls to the
        // current save.
        _rows.OnProfilesChangeEventHandler(SavesManager.Instance.GetProfiles());
        base.Show();
    }

    public SceneObject Build()
    {
        var other = ProfileRows.OtherAccount();
        // The button must already be in the column, because ProfileRows inserts rows at its index.
        var column = Theme.Column("Saves", Theme.CardGap, other);
        _rows = new ProfileRows(column, other);
        column.Components.Add(_rows);
        var list = AIOVerticalScrollRect.Template("List", column);
        _verticalScrollRect = list.Get<AIOVerticalScrollRect>();
        return list;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _rows.Refreshed += ScrollTo;
    }

    /// <summary>Scrolls the current save into view.</summary>
    private void ScrollTo(UI_ItemProfile? active)
    {
        if (active != null && _verticalScrollRect is { } list)
            list.verticalNormalizedPosition = list.GetVerticalNormalizedPositionToBringChildIntoView(active.Owner);
    }
}
