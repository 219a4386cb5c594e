/*
 * Makes one row for each challenge, places the rows by rank and refreshes them when the controller
 * reports a change. UpdateUI makes the rows on the first call and sorts them without movement. A
 * change event starts Refresh instead, which waits until the section is active, clears the
 * notifications, and then either builds the missing list or moves the rows and updates their
 * content. Sorting only changes positions: _itemsList and the children keep the order in which
 * they were made.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The list of all challenges: first those with a reward to claim, then the others by progress, and the completed ones last.</summary>
internal sealed class AIOAchievementsChallengesSection : AIOAbstractSection
{
    private const double BeforeSorting = 0.5;
    private const float SortingTime = 0.5f;

    internal readonly Template _itemTemplate = new(AIOAchievementItem.Template);
    internal readonly SceneObject _parentContent = new("Rows") { Components = { new LayoutElement { FlexibleHeight = 0 } } };

    private readonly List<AIOAchievementItem> _itemsList = [];
    private Routine? _onControllerChangedRoutine;

    private static AchievementsChallengesController Challenges => RewardsManager.AchievementsChallengesController;

    public static SceneObject Template()
    {
        var section = new AIOAchievementsChallengesSection();
        return PageMargins.Section("Challenges", section, null, section._parentContent);
    }

    public override void UpdateUI()
    {
        GenerateUIScrollViewItems();
        SortAchievementList(0);
    }

    public override void OnEnterViewport()
    {
        base.OnEnterViewport();
        ReadAllNotifications();
    }

    /// <summary>Clears the notifications, because the reader sees the challenges now.</summary>
    public void ReadAllNotifications()
    {
        if (Challenges.NotificationsHandler.GetNotifications().Count == 0)
            return;
        Challenges.NotificationsHandler.ClearNotifications(notifyListeners: true);
        foreach (var item in _itemsList)
            item.ReadAllNotifications();
    }

    public void GenerateUIScrollViewItems()
    {
        // Makes rows only while there are none, so UpdateUI can run repeatedly without duplicates.
        // If the controller had no challenges yet, the next call tries again.
        if (_itemsList.Count > 0)
            return;
        foreach (var challenge in Challenges.Achievements)
        {
            var made = _itemTemplate.Make();
            var item = made.Get<AIOAchievementItem>()!;
            // The data must be set before Show, which calls UpdateUI and reads it.
            item.SetDataModel(challenge);
            _parentContent.Children.Add(made);
            item.Show();
            _itemsList.Add(item);
        }
    }

    /// <param name="time">Duration of the movement in seconds.</param>
    public void SortAchievementList(float time)
    {
        // Claimable is tested first, so it wins over completed. Within a rank the larger share
        // leads: 8 of 10 (0.8) comes before 30 of 50 (0.6). Equal rows keep the order of
        // _itemsList, because OrderBy is stable.
        var sorted = _itemsList.OrderBy(static item => item.Data.IsClaimable ? 0 : item.Data.IsCompleted ? 2 : 1)
            .ThenByDescending(static item => (float)item.Data.UserProgression / item.Data.Goal);
        foreach (var (slot, item) in sorted.Index())
        {
            item.IsFirst = slot == 0;
            item.TranslateTo(GetYPositionForSlot(slot), time);
        }
        // The slot after the last row marks the lower end of the list, so with 3 rows the height
        // is 3 times the row height.
        _parentContent.Sized(height: -GetYPositionForSlot(_itemsList.Count));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Challenges.OnChangeEvent += OnChallengesControllerChangeEvent;
        WhenDestroyed(() => Challenges.OnChangeEvent -= OnChallengesControllerChangeEvent);
    }

    protected override void OnDestroy()
    {
        // The routine runs on VantorRoutineHost and not on this object, so it has to be stopped
        // here.
        _onControllerChangedRoutine?.Stop();
        base.OnDestroy();
    }

    protected override void OnAccessibilityChangeEventHandler() => SortAchievementList(0);

    private static float GetYPositionForSlot(int slot) => -slot * AIOAchievementItem.Height;

    private void OnChallengesControllerChangeEvent()
    {
        // Each new event starts the waiting again, so only the last one of a quick series gets as
        // far as the sorting.
        _onControllerChangedRoutine?.Stop();
        _onControllerChangedRoutine = VantorRoutineHost.Start(Refresh());
    }

    /// <summary>Updates the list once for several changes in a row, and not before it is visible.</summary>
    private async Coroutine Refresh()
    {
        await Wait.Frame;
        await Wait.Until(() => Owner.ActiveInTree);
        ReadAllNotifications();
        if (_itemsList.Count == 0)
        {
            UpdateUI();
            return;
        }
        await Wait.Seconds(BeforeSorting);
        // The sort reads the achievements and not the labels, so it uses the new values although
        // the rows are updated after it.
        SortAchievementList(SortingTime);
        foreach (var item in _itemsList)
            item.UpdateUI();
    }
}
