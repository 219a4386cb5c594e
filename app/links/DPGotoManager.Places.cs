/*
 * Takes the reader to the place that a decoded "goto?" link names. DoGoto picks an opener by
 * destination, and the openers look up names and ids in Progression before they show a page.
 * Seasons and universes end in Open, which starts a routine that goes back to the library and then
 * puts the page over it; the other places are opened directly. What can't be found is logged
 * through Report, and nothing is returned to the caller.
 */
using Corvelle.Engine;
using static Corvelle.Currencies;

namespace Corvelle;

internal sealed partial class DPGotoManager
{
    /// <summary>
    /// ExecuteGotoLink calls this after its waits; nothing here waits for the home scene to load.
    /// The link is tracked before its destination is checked, so links that lead nowhere are
    /// counted too.
    /// </summary>
    public void DoGoto(GotoInfos infos)
    {
        TrackDeeplink();
        switch (infos.destination)
        {
            case "account":
                OpenAccount();
                break;
            case "shop":
                // A missing or unknown shop id still opens the shop, with Undefined as the
                // currency.
                UINavigationHelper.OpenMainShop(infos.shopId switch
                {
                    "energy" => CurrencyTypeEnum.Energy,
                    "diamond" => CurrencyTypeEnum.Diamond,
                    _ => CurrencyTypeEnum.Undefined,
                });
                break;
            case "faq":
                ContactUs.ShowContact();
                break;
            case "album":
                OpenAlbum(infos);
                break;
            case "chap" or "vy":
                OpenSeason(infos);
                break;
            case "xes":
                OpenEvent(infos);
                break;
            case "univ":
                OpenUniverse(infos);
                break;
            case "tuto":
                DebugLog("album", "DEEP LINK GOTO : tuto NOT IMPLEMENTED !");
                break;
            default:
                DebugLog("GoTo", $"DEEP LINK GOTO : invalid format. Destination ({infos.destination}) not valid.");
                break;
        }
    }

    private static void OpenAccount()
    {
        if (ConfigSettings.Settings.aioBuild)
            UINavigationHelper.OpenAccountSettings(NavigationService.Instance.CurrentUI);
        else
            UI_Settings.Instance?.ShowAccount();
    }

    /// <summary>Opens the won pictures of a season, of a universe or of the whole library.</summary>
    private static void OpenAlbum(GotoInfos infos)
    {
        if (AIOCollectionPage.Instance is not { } collection)
            return;
        // The collection is shown before the parameters are checked, so a link with a wrong name
        // still ends there.
        AIOTabbar.Instance?.ShowCollection();
        NavigationService.Instance.ClearAndExecuteFirstHistory();
        var parameters = new UIParameters();
        if (infos.universeName is { } name)
        {
            if (Progression.Instance.GetUniverse(name) is not { } universe)
            {
                Report(infos, $" universe name {name} not found");
                return;
            }
            parameters.Add("universe", universe);
        }
        // A season outranks a universe: "univ=a;game=b" opens the season page with both
        // parameters, "univ=a" alone the universe page. With neither, no further page is opened.
        if (infos.HasBook || infos.gameName != null)
        {
            // FindSeason would turn a side story into the season that contains it, so this case is
            // caught first.
            if (infos.HasBook && Progression.Instance.GetBook(infos.bookId) is SideStory { IsEventStory: false })
                Report(infos, $" book id ({infos.bookId}) is a side story");
            else if (FindSeason(infos) is { } season)
            {
                parameters.Add("season", season);
                collection.ShowPage(AIOCollectionPage.SeasonPage, parameters);
            }
        }
        else if (infos.universeName != null)
            collection.ShowPage(AIOCollectionPage.UniversePage, parameters);
    }

    private static void OpenSeason(GotoInfos infos)
    {
        if (FindSeason(infos) is not { } season)
            return;
        var parameters = AIOGameOverview.For(season, infos.destination == "vy" ? "vly" : "chapters");
        if (infos.destination == "vy")
            parameters.Add("reload", true);
        Open(AIOGameOverview.Instance, parameters);
    }

    private static void OpenEvent(GotoInfos infos)
    {
        if (!ConfigSettings.Settings.aioBuild)
            return;
        if (infos.xesName is { } name)
            AIOExtraEventOverview.Open(name);
        else
            Report(infos, " without ExtraEvent name or invalid ExtraEvent name");
    }

    private static void OpenUniverse(GotoInfos infos)
    {
        if (infos.universeName == null)
        {
            Report(infos, " without universe name or invalid universe name");
            return;
        }
        if (Progression.Instance.GetUniverse(infos.universeName) is not { } universe)
        {
            Report(infos, $" universe name {infos.universeName} not found");
            return;
        }
        var parameters = AIOUniverseOverview.For(universe);
        if (infos.crushName is { } name)
        {
            // An unknown character is only reported; the universe page still opens, without it.
            if (universe.GetCharacter(name) is { } character)
                parameters.Add("character", character);
            else
                Report(infos, $" in universe {infos.universeName} with crush {name} not found");
        }
        Open(AIOUniverseOverview.Instance, parameters);
    }

    private static void Open(AIOOverview? page, UIParameters parameters)
    {
        if (page != null)
            VantorRoutineHost.Start(OpenFromLibrary(page, parameters));
    }

    /// <summary>Shows a page over the library, as a tap on one of its cards does.</summary>
    private static async Coroutine OpenFromLibrary(AIOOverview page, UIParameters parameters)
    {
        var navigation = NavigationService.Instance;
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        using var cover = LoadingManager.Instance.Cover();
        AIOTabbar.Instance?.ShowLibrary();
        navigation.ClearAndExecuteFirstHistory();
        // Taken after the history is cleared: if the frame differs later, something else was
        // opened meanwhile, and the page must not cover it.
        var frame = navigation.CurrentFrame;
        await Wait.Until(() => navigation.CurrentFrame != frame || AIOLibrary.Instance is { IsShown: true });      // the library may have to be built first
        if (navigation.CurrentFrame == frame)
            await page.Arrive(parameters);
    }

    /// <summary>Finds the season that a link leads to. If there is none, logs the reason and returns null.</summary>
    private static Season? FindSeason(GotoInfos infos)
    {
        Season? Fail(string why)
        {
            Report(infos, why);
            return null;
        }
        const string None = " invalid parameters, season not found";
        var library = Progression.Instance;
        // A positive book id wins over a game name. A game name alone leads to season 1:
        // "game=lantern;season=2" asks for season 2, but "game=lantern" and
        // "game=lantern;season=0" both ask for season 1.
        if (!infos.HasBook)
        {
            return infos.gameName == null ? Fail(" without valid game name, book id")
                : library.GetGame(infos.gameName) is { } game ? game.GetSeasonBySeasonIndex(infos.SeasonIndex) ?? Fail(None)
                : Fail($" game name ({infos.gameName}) invalid / not found");
        }
        // The id of a season is enough, and the link's season number is ignored; the id of a game
        // needs that number, and a side story leads to the first season of its game that contains
        // it.
        return library.GetBook(infos.bookId) switch
        {
            null => Fail($" book id ({infos.bookId}) invalid / not found"),
            Season season => season,
            EventStory => Fail($" book id ({infos.bookId}) is an event story"),
            SideStory story => story.BookGame.Seasons.FirstOrDefault(story.IsInSeason) ?? Fail(None),
            Game game => game.GetSeasonBySeasonIndex(infos.SeasonIndex) ?? Fail(None),
            _ => Fail(None),
        };
    }

    /// <summary>
    /// The destination can't be null here, as the openers run only for a destination that DoGoto
    /// has matched. "chap" is logged in the category "vy", but the text keeps "chap".
    /// </summary>
    private static void Report(GotoInfos infos, string why) =>
        DebugLog(infos.destination == "chap" ? "vy" : infos.destination!, $"DEEP LINK GOTO : {infos.destination}{why}");
}
