using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows toasts about reached goals on any screen: below each other, and at most two at a time.</summary>
internal sealed class AIOChallengesToastList : VantorUI, ISingleton<AIOChallengesToastList>
{
    private const int MaxDisplay = 2;
    private const double TimeBetweenDisplay = 1;
    private const float SpacingY = 10;

    private readonly SceneObject _content = new("Toasts");
    private readonly Queue<AIOChallengesToast> _waitingList = [];
    private readonly List<AIOChallengesToast> _displayedList = [];
    private Routine? _displayRoutine;

    public static AIOChallengesToastList? Instance => Services.Find<AIOChallengesToastList>();

    public static SceneObject Template()
    {
        var list = new AIOChallengesToastList();
        return new SceneObject(nameof(AIOChallengesToastList))
        {
            Components = { new Canvas { Order = ZOrder.Toasts, OverridesOrder = true }, list },
            Children = { list._content },
        }.Filling();
    }

    public void AddCompletedAchievement(Achievement achievement)
    {
        if (_waitingList.Concat(_displayedList).Any(toast => toast.Data == achievement))
            return;
        var made = AIOChallengesToast.Template(achievement);
        _content.Children.Add(made);
        var toast = made.Get<AIOChallengesToast>()!;
        toast.OnDisplayFinished += RemoveDisplayToast;
        _waitingList.Enqueue(toast);
        if (_displayRoutine is not { IsRunning: true })
            _displayRoutine = StartRoutine(Display());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnAccessibilityChangeEventHandler();
    }

    /// <summary>Adds toasts that weren't shown yet when the previous scene was left.</summary>
    protected override void OnFirstFrame()
    {
        foreach (var achievement in RewardsManager.AchievementsChallengesController.Achievements)
            achievement.Announce();
    }

    protected override void OnAccessibilityChangeEventHandler() => _content.Filling(right: PageMargins.Side, top: Top);

    /// <summary>The upper edge of the first toast. The counters of a story need more room than the bar of the menus.</summary>
    private static float Top => SceneService.GetCurrentSceneType() == SceneType.GAME ? 136 : 112;

    private static float GetSlotPosition(int slot) => -slot * (AIOChallengesToast.Height + SpacingY);

    private async Coroutine Display()
    {
        await Wait.Seconds(TimeBetweenDisplay);
        while (_waitingList.Count > 0)
        {
            // Waits while a cover or a popup would hide the toast.
            await Wait.Until(() => _displayedList.Count < MaxDisplay && ReadyForMessage.OnPage());
            var toast = _waitingList.Dequeue();
            toast.DisplayAchievementCompleted(GetSlotPosition(_displayedList.Count));
            _displayedList.Add(toast);
            await Wait.Seconds(TimeBetweenDisplay);
        }
    }

    private void RemoveDisplayToast(AIOChallengesToast toast)
    {
        _displayedList.Remove(toast);
        toast.Owner.Destroy();
        foreach (var (slot, other) in _displayedList.Index())
            other.AnimateToYPosition(GetSlotPosition(slot));
    }
}
