using Corvelle.Engine;

namespace Corvelle;

/// <summary>The types of sections that the layouts of pages can contain, by name.</summary>
internal sealed class AIOSectionsLinkerAsset
{
    public const string Path = "StaticExtras/AIO Sections Linker Settings";

    internal List<SectionsInfos> _sectionsList =
    [
        new("all_stories", new Template(AIOAllStories.Template)),
        new("all_stories_auto", new Template(AIOAllStories.Template)),
        new("all_stories_covers", new Template(AIOAllStories.Covers)),
        new("all_stories_character", new Template(AIOAllStoriesCharacter.Template)),
        new("contentbanner", new Template(AIOBannerSection.Template)),
        new("slideshow", new Template(AIOSlideShowSection.Template)),
        new("lastgameplayed", new Template(AIOLastGamePlayed.Template)),
        new("universe_tabs", new Template(AIOUniverseTabsSection.Template)),
        new("dailyloginbonus", new Template(AIODailyLoginBonusSection.Template)),
        new("dailyadreward", new Template(AIODailyAdRewardSection.Template)),
        new("challenges", new Template(AIOAchievementsChallengesSection.Template)),
        new("starter_pack", new Template(AIOStarterPackSection.Template)),
        new("energy_packs", new Template(AIOPacksShopSection.Energy)),
        new("diamond_packs", new Template(AIOPacksShopSection.Diamonds)),
        new("energy_counter", new Template(AIOMenuEnergyCounterSection.Template)),
        new("avatar", new Template(AIOMenuAvatarSection.Template)),
        new("special_offers", new Template(AIOMenuSpecialOffersSection.Template)),
        new("ingameenergypacks", new Template(AIOPacksInGameSection.InGameEnergy)),
        new("ingamediamondpacks", new Template(AIOPacksInGameSection.InGameDiamonds)),
    ];

    /// <summary>Which picture of a season a card shows: VerticalList the upright one, HorizontalList the wide one.</summary>
    public enum LayoutStyle { VerticalList, HorizontalList }

    /// <returns>Null if there is no section of that name, or only in preview builds.</returns>
    public Template? GetSection(string name) =>
        _sectionsList.Find(section => section.name == name) is { } found && (!found.previewOnly || ConfigSettings.Settings.PreviewBuild)
            ? found.template : null;

    /// <param name="name">Must not contain "-", which separates the name from the key of the parameters in a layout.</param>
    internal sealed record SectionsInfos(string name, Template template, bool previewOnly = false);
}
