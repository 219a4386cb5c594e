/*
 * Joins two sub-pages, bonus and challenges, under one tab line and decides which tab opens.
 * Template creates both sub-pages and ties each to a tab button with its notification pin. Show
 * lets the base class show the page, then selects a tab and tells its window that it has come into
 * view; Hide tells the selected window that it has left.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of the rewards: one tab for the daily gifts, and one for the challenges.</summary>
internal sealed class AIORewardsPage : AIOAbstractPage, ISingleton<AIORewardsPage>
{
    public const string DEEPLINK_PAGE_BONUS = "bonus", DEEPLINK_PAGE_CHALLENGES = "challenges";

    private const float PinSize = 16;

    private readonly TabsWidget _tabs = new();

    public static AIORewardsPage? Instance => Services.Find<AIORewardsPage>();

    public static SceneObject Template()
    {
        var page = new AIORewardsPage();
        var (bonus, challenges) = (AIORewardsSubPage.Template("Bonus"), AIORewardsSubPage.Template("Challenges"));
        var tabs = TabLine.Build("RewardsTabs", page._tabs,
            Tab(DEEPLINK_PAGE_BONUS, bonus, "REWARDS_BONUS", SourceNotificationsHandler.Rewards_Bonus,
                DailyAdsBonusController.NOTIFICATION_AVAILABLE_NAME, DailyLoginBonusController.NOTIFICATION_AVAILABLE_NAME),
            Tab(DEEPLINK_PAGE_CHALLENGES, challenges, "REWARDS_CHALLENGES", SourceNotificationsHandler.Rewards_Challenges,
                Achievement.NOTIFICATION_CLAIMABLE_NAME));
        var built = Build(page, "Rewards", bonus, challenges, PageTabs.Template(tabs));
        // Each sub-page is an AIOAbstractPage with a _roomLight of its own; both get the value
        // that the outer page holds once Build has returned.
        foreach (var part in new[] { bonus, challenges })
            part.Get<AIORewardsSubPage>()!._roomLight = page._roomLight;
        return built;
    }

    /// <summary>Shows the page. The parameters may contain the tab to open as "page".</summary>
    public override void Show()
    {
        NavigationService.Instance.CurrentFrame?.ClearAllHistory(keepfirst: false);
        base.Show();
        HandleUIParametersPages();
        // The parameters count once. If they stayed, a later Show without new ones would open the
        // same tab again instead of the one last selected.
        _uiParameters = null;
    }

    public override void Hide()
    {
        base.Hide();
        _tabs.CurrentButtonSelected?.UIWindow?.OnExitViewport();
    }

    public void Debug_ShowBonusSubpage() => Show(Ask(DEEPLINK_PAGE_BONUS));

    public void Debug_ShowChallengesSubpage() => Show(Ask(DEEPLINK_PAGE_CHALLENGES));

    /// <summary>Opens the tab in the parameters, or else the one that was open before.</summary>
    private void HandleUIParametersPages()
    {
        // A missing or empty "page" falls through to the next case. "challenges" selects the tab
        // that Template registered under that id.
        if (_uiParameters?.GetData<string>("page") is { Length: > 0 } part)
            _tabs.SelectButton(part);
        else if (_tabs.CurrentButtonSelected is { } current)
            current.Select(displayWindow: true);
        else
            _tabs.SelectButton(DEEPLINK_PAGE_BONUS);
        // Has to follow the selection, because it reads the button that was just selected. In the
        // sub-page it also cancels a Leave that is still waiting.
        _tabs.CurrentButtonSelected?.UIWindow?.OnEnterViewport();
    }

    private static UIParameters Ask(string part) => new() { ["page"] = part };

    private static SceneObject Tab(string id, SceneObject part, string key, SourceNotificationsHandler news, params string[] names)
    {
        var pin = NotificationWidget.Template(PinSize, news, names);
        var window = part.Get<AIORewardsSubPage>()!;
        return TabLine.Tab(new TabButton { _id = id, _windowToDisplay = window, _notificationWidget = pin, _canSelectOnStart = false }).Localized(key);
    }
}
