/*
 * Names the events that are passed to TrackingSpooler.TrackCustomEvent. TrackingService hands an
 * event's name to the trackers as it stands, so changing a value renames the event for them, while
 * renaming a constant changes nothing outside the code. Values don't always follow the constant's
 * name, so search for both.
 */
namespace Corvelle;

/// <summary>The names of all tracked events.</summary>
internal static class TrackingEvents
{
    // The app
    public const string GAME_INSTALL = "game.install";
    public const string GAME_START = "game.start";
    public const string CONSENT_POPUP_DISPLAY = "game.consentpopup_display";
    public const string CONSENT_POPUP_RESULT = "game.consentpopup";
    public const string CUSTOMER_SERVICE = "game.cs";
    public const string CROSS_PROMOTION = "game.cp";
    public const string GAME_TUTORIAL_COMPLETED = "game.tutorial.completed";
    public const string ATT_POPUP = "player.attpopup";
    /// <summary>
    /// ExitTracker sends these two around a break: a stop with its cause, then a start for the new
    /// session.
    /// </summary>
    public const string MOBILE_START = "mobile.start";
    public const string MOBILE_STOP = "mobile.stop";
    public const string FAQ_PAGE_OPEN = "faq";
    public const string FAQ_PAGE_CLOSE = "faq.close";
    public const string DEEPLINK = "deeplink";

    // The reader
    public const string PLAYER_START = "player.start";
    public const string PLAYER_CONNECT = "player.connect";
    public const string PLAYER_INFO = "player.info";
    public const string PLAYER_AUTHENTICATION = "player.authentication";
    public const string PLAYER_RATED = "player.rated";
    public const string PLAYER_NAVIGATION = "navigation";
    public const string FTUE_STEP = "ftue.step";

    // Purchases, ads and rewards
    public const string PLAYER_IAP = "player.iap";
    /// <summary>
    /// Begins with the value of PLAYER_IAP, so a match on the prefix "player.iap" catches this and
    /// the next two as well.
    /// </summary>
    public const string PLAYER_IAP_FIRST = "player.iap.first";
    public const string PLAYER_IAP_SECOND = "player.iap.second";
    public const string PLAYER_SECONDARY_IAP = "player.iap.secondaryStore";
    public const string SEGMENTATION_ELIGIBILITY = "segmentation.eligibility";
    /// <summary>
    /// Also sent when no ad was available, with adIsAvailable at 0, so a start needn't be followed
    /// by a finish.
    /// </summary>
    public const string AD_START = "ad.start";
    /// <summary>
    /// For a rewarded video this waits until the next one is ready, so it can come well after the
    /// ad's end.
    /// </summary>
    public const string AD_FINISHED = "ad.finished";
    public const string POPUP_ENERGY_DISPLAY = "popup.energy_display";
    public const string REWARD = "reward";
    public const string CURRENCIES = "currencies";
    public const string DAILYLOGIN_CLAIM = "dailylogin.claim";
    public const string DAILYLOGIN_SAVING = "dailylogin.saving";
    public const string ACHIEVEMENT_PROGRESS = "achievement.progress";

    // Stories
    public const string BOOK_START = "book.start";
    public const string BOOK_STOP = "book.stop";
    public const string BOOK_ALBUM_PROGRESS = "book.album.progress";
    public const string BOOK_ALBUM_COMPLETE = "book.album.complete";
    public const string CHAPTER_REPLAY = "chapter.replay";
    public const string STORY_CHAPTER = "story.chapter";
    public const string STORY_STEP = "story.step";
    public const string STORY_CHOICE = "story.choice";
    public const string SECRETSCENE_OPEN = "secretScene.opening";
    public const string SECRETSCENE_PURCHASE = "secretScene.purchase";
    /// <summary>
    /// Both side story values begin with "velamy", unlike the constants.
    /// </summary>
    public const string SIDESTORY_START = "velamy.start";
    public const string SIDESTORY_STOP = "velamy.stop";
}
