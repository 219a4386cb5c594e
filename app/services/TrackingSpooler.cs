/*
 * Turns what happens in the app into named events with parameters, and writes them to the log at
 * debug level. The specific methods only choose a name and parameters; they all end in
 * TrackCustomEvent, which can add the reader's current state before logging. PlaceOf builds the
 * parameters shared by the events that happen at a phrase of the story. TrackIVAd is the
 * exception: it logs directly and reports that no ad was shown.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader does, for those who make the app better. There is no tracker in this build: the log alone hears of it.</summary>
internal sealed class TrackingSpooler
{
    public static TrackingSpooler Instance => Services.Get<TrackingSpooler>();

    /// <param name="eventParameters">None for an event that says all by its name.</param>
    /// <param name="book">The book that it is about, when that isn't the current one.</param>
    public void TrackCustomEvent(string eventName, Dictionary<string, object?>? eventParameters = null,
        bool trackCurrentEnergy = false, bool trackCurrentProgress = false, bool trackCurrentBookAndSeason = false,
        AbstractBook? book = null)
    {
        // A copy, so that the additions below don't change the caller's dictionary; null becomes
        // an empty one.
        var parameters = new Dictionary<string, object?>(eventParameters ?? []);
        // Energy and chapter replace a value the caller gave under the same key. The energy logged
        // is the maximum, not what is left.
        if (trackCurrentEnergy)
            parameters["energy"] = Energie.GetInstance()?.MaxEnergy;
        if (trackCurrentProgress)
            parameters["chapter"] = Progression.Instance.CurrentChapterAbsoluteId;
        // TryAdd keeps a "book" the caller has already set. Otherwise the book argument comes
        // first, then the current book; with neither, the key is still there with a null value.
        if (trackCurrentBookAndSeason)
            parameters.TryAdd("book", (book ?? Progression.Instance.CurrentBook)?.ID);
        LogManager.Instance.Log(nameof(TrackingSpooler), LogLevel.DEBUG, eventName, parameters.ToLogConsole(rtl: false));
    }

    /// <param name="name">The story that it is about.</param>
    public void TrackNavigationEvent(string category, string pageName, string? name, AbstractBook? book) => TrackCustomEvent("navigation", new()
    {
        ["tab"] = category,
        ["page"] = pageName,
        ["stories"] = name,
        ["book"] = name,
        ["book_id"] = book?.ID.ToString() ?? "null",
    });

    /// <summary>A chapter is read.</summary>
    public void TrackProgress(int levelID) => TrackCustomEvent("story.chapter", new() { ["progressChapter"] = levelID });

    /// <param name="energytypeSpent">What paid the step.</param>
    public void TrackProgress(int chapter, int scene, int phrase, string energytypeSpent) =>
        TrackCustomEvent("story.step", PlaceOf(chapter, scene, phrase, ("energytypeSpent", energytypeSpent)));

    /// <summary>
    /// The influence count is logged as 0 whatever the choice.
    /// </summary>
    public void TrackProgressChoice(int chapter, int scene, int phrase, int choice) =>
        TrackCustomEvent("story.choice", PlaceOf(chapter, scene, phrase, ("choice", choice), ("influenceCount", 0)));

    public void TrackSecretSceneOpen(int chapter, int scene, int phrase) => TrackCustomEvent("secretScene.opening", PlaceOf(chapter, scene, phrase));

    public void TrackTutorialCompleted() => TrackCustomEvent("game.tutorial.completed");

    public void TrackReward(string sourceType, string sourceId, string sourceDetail, string rewardType, int rewardAmount, string rewardDetail) => TrackCustomEvent("reward", new()
    {
        ["source_type"] = sourceType,
        ["source_id"] = sourceId,
        ["source_detail"] = sourceDetail,
        ["reward_type"] = rewardType,
        ["reward_quantity"] = rewardAmount,
        ["reward_detail"] = rewardDetail,
    });

    /// <summary>
    /// Logs one "reward" event for each reward, and nothing for an empty sequence.
    /// </summary>
    public void TrackRewards(string sourceType, string sourceId, string sourceDetail, IEnumerable<Reward> rewards, bool isDoubled)
    {
        foreach (var reward in rewards)
        {
            // The cast applies before the doubling, so a fraction would be lost first: 2.5 doubled
            // gives 4, not 5. The quantity and the detail both use the doubled amount, so 3
            // doubled is logged as 6 and "6x" with the currency.
            int amount = (int)reward.Amount * (isDoubled ? 2 : 1);
            TrackReward(sourceType, sourceId, sourceDetail, $"{reward.CurrencyType}", amount, $"{amount}x{reward.CurrencyType}");
        }
    }

    public void TrackCurrencies() => TrackCustomEvent("currencies", new()
    {
        ["energyBonus"] = Energie.AiOBonusEnergy,
        ["diamond"] = CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond),
    });

    /// <summary>Shows an ad between two chapters where the configuration allows one. This build has none.</summary>
    /// <returns>Whether one was shown.</returns>
    public bool TrackIVAd(string adType, string sender)
    {
        // The result is false in every case, so a caller must not wait for an ad to close.
        LogManager.Instance.Log(nameof(TrackingSpooler), LogLevel.DEBUG, $"No ad {adType} for {sender}", "");
        return false;
    }

    /// <summary>Where the reader is, as a path.</summary>
    public static string GetProgressDetails()
    {
        // A missing universe, book or game leaves its segment empty but keeps the slash, so the
        // position of each segment stays the same: with none of the three, the path starts with
        // "///".
        var progression = Progression.Instance;
        return $"{progression.CurrentUniverse?.MachineName}/{progression.CurrentBook?.ID}/{progression.CurrentGame?.MachineName}/"
            + $"{progression.CurrentSeasonId}/{progression.CurrentChapterAbsoluteId}/";
    }

    public void TrackConsentPopupDisplay(bool fromSettingsMenu) =>
        TrackCustomEvent("game.consentpopup_display", new() { ["source"] = fromSettingsMenu ? "Settings_Page" : "Homepage" });

    /// <summary>
    /// Returns a new dictionary for each call. A pair in more replaces an earlier value with the
    /// same key, including the three for the place.
    /// </summary>
    private static Dictionary<string, object?> PlaceOf(int chapter, int scene, int phrase, params ReadOnlySpan<(string Key, object Value)> more)
    {
        var parameters = new Dictionary<string, object?> { ["progressChapter"] = chapter, ["progressScene"] = scene, ["progressPhrase"] = phrase };
        foreach (var (key, value) in more)
            parameters[key] = value;
        return parameters;
    }
}
