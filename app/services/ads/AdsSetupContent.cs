namespace Corvelle;

/// <summary>The places where an ad may come, as the configuration names them.</summary>
internal static class AdsSetupContent
{
    /// <summary>What holds for all places of a kind.</summary>
    public const string SETUP_BASE = "Base";

    // Videos that are watched for a reward
    public const string SETUP_RV = "rv";
    public const string SETUP_RV_SHOP = "shop";
    public const string SETUP_RV_INGAMELOWENERGY = "inGameLowEnergy";
    public const string SETUP_RV_INGAMEREWARD = "rewardInGame";

    // Ads that come by themselves
    public const string SETUP_IV = "iv";
    public const string SETUP_IV_UNIVERSE = "universe";
    public const string SETUP_IV_SEASON = "season";
    public const string SETUP_IV_COLLECTION = "collection";
    public const string SETUP_IV_SHOP_HOME = "shopHome";
    public const string SETUP_IV_SHOP_INGAME = "shopInGame";
    public const string SETUP_IV_BACKMAINMENU = "backMainMenu";
    public const string SETUP_IV_CHAPTEREND = "chapterEnd";
}
