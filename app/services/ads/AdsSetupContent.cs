namespace Corvelle;

/// <summary>The places where ads may be shown, by their names in the configuration.</summary>
internal static class AdsSetupContent
{
    /// <summary>The settings for all places of a kind.</summary>
    public const string SETUP_BASE = "Base";

    // Rewarded videos
    public const string SETUP_RV = "rv";
    public const string SETUP_RV_SHOP = "shop";
    public const string SETUP_RV_INGAMELOWENERGY = "inGameLowEnergy";
    public const string SETUP_RV_INGAMEREWARD = "rewardInGame";

    // Interstitial ads
    public const string SETUP_IV = "iv";
    public const string SETUP_IV_UNIVERSE = "universe";
    public const string SETUP_IV_SEASON = "season";
    public const string SETUP_IV_COLLECTION = "collection";
    public const string SETUP_IV_SHOP_HOME = "shopHome";
    public const string SETUP_IV_SHOP_INGAME = "shopInGame";
    public const string SETUP_IV_BACKMAINMENU = "backMainMenu";
    public const string SETUP_IV_CHAPTEREND = "chapterEnd";
}
