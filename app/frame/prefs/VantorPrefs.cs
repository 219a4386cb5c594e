/*
 * Gathers the exact texts under which preferences are stored, so that the code that writes an
 * entry and the code that reads it agree. MyPrefs hands a key to the store unchanged, so after a
 * change of a text here, the value saved under the old text is no longer found and the reader gets
 * its default. The name of a constant can change freely, as only its text is stored. Two equal
 * texts would share one entry, so a new one must differ from the rest, and from the keys that are
 * built out of parts.
 */
namespace Corvelle;

/// <summary>Keys of the preferences, and the parts from which some of these keys are built.</summary>
internal static class VantorPrefs
{
    // Start-up and run
    public const string PLAYER_LAUNCH_COUNT = "AppLaunchCount";
    public const string APP_BUILD_MODE = "app_build_mode";
    public const string PLAYER_PAYING_SESSION = "playerPayingSession";
    public const string CHECK_KILLED = "checkKilled";
    public const string PLAYER_LAST_PLAYTIME_CHECK = "playerLastPlaytimeCheck";
    public const string PLAYER_TOTAL_PLAYTIME = "playerTotalPlaytime";
    public const string PLAYER_SESSION_PLAYTIME = "playerSessionPlaytime";

    // Language, display and device settings
    public const string PLAYER_LANGUAGE = "langue";
    /// <summary>
    /// The hyphen at the end keeps this part apart from whatever is appended to it.
    /// </summary>
    public const string STORY_TRANSLATION = "storylang-";
    public const string APP_PERFORMANCE = "performance";
    /// <summary>
    /// The stored text is spelled differently from the constant's name, here and in the next two
    /// keys. The text is what finds saved values, so it has to stay as it is.
    /// </summary>
    public const string ACCESSIBILITY_UI_SIZE = "AccesibilityUISize";
    public const string ACCESSIBILITY_TYPEWRITER_SPEED = "AccesibilityTypeWriterSpeed";
    public const string ACCESSIBILITY_AVATAR_DISPLAY = "AccesibilityAvatarDisplay";
    public const string DEVICE_VIBRATION_MUTE = "vibration_mute";
    public const string DEVICE_SOUND_MUTE = "sound_mute";
    public const string DEVICE_FX_DISABLED = "fx_disabled";
    /// <summary>
    /// Holds a LogLevel as a number, from 0 for DEBUG to 3 for NONE. Reordering that enum would
    /// change what saved numbers mean: a stored 1 is read as WARNING.
    /// </summary>
    public const string CONSOLEUI_DEBUGLOG_LEVEL = "ConsoleUI_DebugLogLevel";

    // Identity, accounts and saves
    public const string PLAYER_LOCAL_ID = "PLAYER_LOCAL_ID";
    public const string PLAYER_SUCCESSOR = "PLAYER_SUCCESSOR";
    public const string PLAYER_CURRENT_ID = "PLAYER_CURRENT_ID";
    public const string PLAYER_FB_ID = "PLAYER_FB_ID";
    public const string PLAYER_APPLE_ID = "PLAYER_APPLE_ID";
    /// <summary>
    /// This text and the next four begin with an underscore, which separates them from a text
    /// placed before them.
    /// </summary>
    public const string COUNT = "_COUNT";
    public const string TOKEN = "_TOKEN";
    public const string NAME = "_NAME";
    public const string EMAIL = "_EMAIL";
    public const string ID = "_ID";
    /// <summary>
    /// A different entry from PLAYER_FB_ID; writing one leaves the other unchanged. The same holds
    /// for APPLE_USER_ID and PLAYER_APPLE_ID.
    /// </summary>
    public const string FB_USER_ID = "FB_UserId";
    public const string FB_USER_FULLNAME = "FB_userFullName";
    public const string FB_USER_EMAIL = "FB_userEmail";
    public const string APPLE_USER_ID = "SIWA_UserId";
    public const string APPLE_USER_FULLNAME = "SIWA_userFullName";
    public const string APPLE_USER_EMAIL = "SIWA_userEmail";
    public const string GAMENETWORK_LOGIN = "gameNetworkLogin";
    public const string PLAYER_DONT_ASK_CONNECT = "DONT_ASK_CONNECT";
    public const string DEVICE_FIRST_ID = "first_device_id";
    public const string PLAYER_IP_LOCATION = "PLAYER_PREFS_LOCATION_IP";
    public const string PLAYER_FIRSTNAME = "firstname";
    public const string PLAYER_NAME = "name";
    public const string UNSENT_NAMES = "##unsent_names";
    public const string PLAYER_IMAGEGAIN = "imagegain";
    public const string PLAYER_CHAPTER = "chapitre";
    public const string PLAYER_GAMECOUNT = "##games##count";
    /// <summary>
    /// Also the beginning of "##games##count" and "##game_id", so a search for keys that start with
    /// this text would find those too.
    /// </summary>
    public const string PLAYER_GAMEIDX = "##game";
    public const string PLAYER_GAME_ID = "##game_id";
    public const string PLAYER_GAME_JID = "##jid";
    public const string CHAPTER = "##chapter";
    /// <summary>
    /// SEASON_CHAPTER starts with this text as well, so compare whole keys to tell the two apart.
    /// </summary>
    public const string SEASON = "##season";
    public const string SEASON_CHAPTER = "##season_chapter";
    public const string ENERGY = "##energy";
    public const string BONUS_ENERGY = "##bonus_energy";

    // Consent
    public const string GDPR_TRACKING = "GDPR:tracking";
    /// <summary>
    /// Stored apart from GDPR_TRACKING, so each consent can be given or withdrawn without the
    /// other.
    /// </summary>
    public const string GDPR_MARKETING = "GDPR:marketing";

    // Purchases, shop and news
    public const string IAP_FIRST_PURCHASE = "FIRST_PURCHASE_COMPLETED";
    public const string IAP_SECOND_PURCHASE = "SECOND_PURCHASE_COMPLETED";
    public const string IAP_TOTAL_PURCHASES = "iapTotalPurchases";
    public const string IAP_TOTAL_SECONDARY_PURCHASES = "iapTotalSecondaryPurchases";
    public const string SHOP_TOTAL_VISITS = "shopTotalVisits";
    public const string LAST_SAVED_PURCHASE = "last_saved_purchase";
    public const string OPEN_PURCHASES = "open_purchases";
    public const string SHOP_GIFT_TAKEN = "gift_taken";
    public const string SHOP_RATER = "rater";
    public const string SHOP_LAST_ACTU = "last_actu";
    public const string STD_POPUP_STORIES_LAST_VIEWED = "std_popup_stories_last_viewed";

    // Ads
    public const string ADS_TOTAL_COUNT = "adsTotalCount";
    public const string ADS_SESSION_COUNT = "adsSessionCount";
    public const string ADS_ALREADY_WATCHED = "adsAlreadyWatched";
    public const string ADSSETUP_LASTDAY_TIMESTAMP = "adsSetupLastDayTimestamp";
    public const string ADSSETUP_LASTDAY_COUNT = "adsSetupLastDayCount";
    public const string ADSSETUP_LASTWATCH_COUNT = "adsSetupLastWatchCount";
    public const string ADSSETUP_LASTWATCH_TIMESTAMP = "adsSetupLastWatchTimestamp";
    /// <summary>
    /// Begins with its separator, unlike the other texts of this group; RV_ and IV_ end with
    /// theirs.
    /// </summary>
    public const string VIDEO_REFUSED = "-video_refused";
    public const string ADSSETUP_RV = "RV_";
    public const string ADSSETUP_IV = "IV_";

    // Progress, badges and device services
    public const string FTUE_VISITED = "ftue_visited";
    public const string PLAYER_FIRST_STORY_LAUNCHED = "firstStoryLaunched";
    public const string PLAYER_TUTO_SEEN = "tutoSeen_";
    public const string STORIES_REFILL_DAILY_ENERGY = "daily_energy_refill";
    /// <summary>
    /// This part and the next two end in a hyphen and differ before it, so the same text appended
    /// to each gives three different keys.
    /// </summary>
    public const string EVENT_STORIES = "eventstories-";
    public const string SIDE_STORY = "sidestory-";
    public const string ACHIEVEMENT = "achievement-";
    public const string CLEARCACHE_LAST_ID = "last_clearcache";
    public const string DEVICE_REGISTER_PARAMETERS = "DeviceRegisterParameters";
    public const string PLAYER_NB_SCREENSHOTS = "nbScreenshot";

    // Automatic reader of test builds
    public const string AUTOBOT_AUTO_CLOSE_POPUP = "Autobot_is_auto_close_popup";
    public const string AUTOBOT_SPEED = "Autobot_speed";
    public const string AUTOBOT_CHOICE_MODE = "Autobot_normal_choice_mode";
    /// <summary>
    /// Independent of AUTOBOT_CHOICE_MODE: changing one mode doesn't change the other.
    /// </summary>
    public const string AUTOBOT_SECRETSCENE_CHOICE_MODE = "Autobot_secretscene_choice_mode";
}
