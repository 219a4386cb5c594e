/*
 * Decides from a banner's type and target which texts it shows and what a click on it does. The
 * target's book, game, events, universe and deep link are tried in that order, and the first that
 * fits calls Present. Present stores the season and the click action, which the opening methods
 * rely on later.
 */
namespace Corvelle;

/// <summary>The texts that a banner shows about its target, and the methods that open the target.</summary>
internal sealed partial class AIOBannerSection
{
    private const string Goto = "goto?";

    /// <returns>Whether there is something to show.</returns>
    public bool UpdateTextBasedOnTypeAndAction(string type)
    {
        bool isForSeason = type is "sequel" or "new_season" or "none";
        // An unreleased book ends the search, while a released one that fits no case here falls
        // through to the game.
        if (_target.Book is { } book)
        {
            if (!book.IsReleased)
                return false;
            if (book is Season season && (isForSeason || type == "vly_pack"))
                return Present(season.Game.DisplayName, season.DisplaySubtitleWithSeasonIndex, OpenGameOverview, season);
        }
        if (_target.Game is { } game)
        {
            if (!game.IsReleased)
                return false;
            // A game without seasons gives false, which makes OnLocalizeEventHandler hide the
            // banner.
            if (isForSeason)
                return game.Seasons is [.., var last] && Present(game.DisplayName, last.DisplaySubtitleWithSeasonIndex, OpenGameOverview, last);
            if (type == "vly_pack")
                return Present(game.DisplayName, Translate("BANNERCONTENT_VLY_PACK"), OpenGameOverview, game.ReleasedSeasons[^1]);
        }
        // Events ignore the type. Expired ones give false at once, without a try of the universe
        // or the link.
        if (_target.EventStories is { } stories)
            return !stories.IsExpired && Present(stories.DisplayName, stories.DisplayExpireCountdown, OpenEventStoriesOverview);
        if (_target.Universe is { } universe)
        {
            if (!universe.IsReleased)
                return false;
            if (type is "new_universe" or "none")
                return Present(universe.DisplayName, "", OpenUniverseOverview);
        }
        // Null leaves the labels as the caller cleared them, so a link shows only the texts from
        // title_key and subtitle_key.
        return _target.DeepLink != "" && Present(null, null, OpenDeepLink);
    }

    /// <summary>
    /// Needs _season: each Present call that passes this method as its action passes a season too.
    /// </summary>
    public void OpenGameOverview() => Open(AIOGameOverview.Instance, AIOGameOverview.For(_season!, _type == "vly_pack" ? "vly" : null));

    /// <summary>Opens the page of the events. It belongs to a tab, and selecting that hides all other pages.</summary>
    public void OpenEventStoriesOverview() => AIOExtraEventOverview.Open(_target.EventStories!.MachineName);

    public void OpenUniverseOverview() => Open(AIOUniverseOverview.Instance, AIOUniverseOverview.For(_target.Universe!));

    public void OpenDeepLink()
    {
        // A link without the prefix gets it and is resolved again as a target: "abc" becomes
        // "goto?abc".
        if (!_target.DeepLink.StartsWith(Goto, StringComparison.Ordinal))
            _target = BannerTarget.RetrieveBooks("deeplink", Goto + _target.DeepLink);
        DPGotoManager.Instance.DeepLinkReceived(_target.DeepLink);
    }

    private bool Present(string? title, string? subtitle, Callback action, Season? season = null)
    {
        (_season, _actionOnClick) = (season, action);
        SetText(title, subtitle);
        return true;
    }

    private static void Open(AIOOverview? page, UIParameters parameters)
    {
        if (page == null)
            DisplayComingSoonPopup();
        else
            page.Open(parameters);
    }
}
