/*
 * Build creates the screens of the home as scene objects and returns them in one array. Each tab
 * button is created together with its page, so that it holds the page it belongs to.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the screens of the multi-story home: the pages of the five tabs, those that open from them, and the two bars.</summary>
internal static class Menus
{
    public static SceneObject[] Build()
    {
        var pages = new List<SceneObject>();
        // Besides making the button, this collects the page in the list, so the tabs must be built
        // before the returned array spreads that list. The page has to carry an AIOAbstractPage.
        SceneObject Tab(string id, string frame, IconName icon, string key, SceneObject page)
        {
            pages.Add(page);
            return AIOTabbarButton.Template(id, frame, icon, key, page.Get<AIOAbstractPage>()!);
        }
        var tabs = AIOTabbar.Template(
            Tab("aio_shop", NavigationService.SHOP_FRAME, IconName.Shop, "TAB_SHOP", AIOShopPage.Template()),
            Tab("aio_library", NavigationService.DEFAULT_FRAME, IconName.Library, "TAB_LIBRARY", AIOLibrary.Template()),
            Tab("aio_collection", "AIO_Collection", IconName.Collection, "TAB_COLLECTION", AIOCollectionPage.Template()),
            Tab("aio_events", "AIO_Events", IconName.Events, "TAB_EVENTS", AIOExtraEventOverview.Template()),
            Tab("aio_rewards", "AIO_Rewards", IconName.Rewards, "TAB_REWARDS", AIORewardsPage.Template()));
        return
        [
            .. pages, AIOUniverseOverview.Template(), AIOGameOverview.Template(), AIOMainMiniShopPage.Template(), AIOSettingsPage.Template(),
            AIONavBar.Template(), tabs, AIOFirstTimeUserExperience.Template(), AIOChallengesToastList.Template(),
        ];
    }
}
