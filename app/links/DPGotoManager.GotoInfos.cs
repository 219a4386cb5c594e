using System.Globalization;

namespace Corvelle;

internal sealed partial class DPGotoManager
{
    /// <summary>The parameters of a link to a place in the app.</summary>
    internal sealed class GotoInfos
    {
        public string? destination;

        /// <summary>The currency whose packs the shop shows: "energy" or "diamond".</summary>
        public string? shopId;
        public string? packName;
        public string? universeName;
        public string? gameName;

        /// <summary>A character of the universe.</summary>
        public string? crushName;

        /// <summary>An event with bonus stories.</summary>
        public string? xesName;
        public int bookId = -1;
        public int storyId = -1;
        public int seasonId = -1;

        public bool HasBook => bookId > 0;

        /// <summary>The season's number; 1 if the link contains none.</summary>
        public int SeasonIndex => Math.Max(seasonId, 1);
    }

    /// <summary>Reads "dest=chap;game=lantern". Unknown parameters are ignored.</summary>
    public static GotoInfos DecodeGotoInfos(string gotoInfos)
    {
        var infos = new GotoInfos();
        foreach (var (key, value) in DeepLinkingService.ReadParameters(gotoInfos))
        {
            switch (key)
            {
                case "dest": infos.destination = value; break;
                case "shop": infos.shopId = value; break;
                case "pack": infos.packName = value; break;
                case "univ": infos.universeName = value; break;
                case "game": infos.gameName = value; break;
                case "crush": infos.crushName = value; break;
                case "xes": infos.xesName = value; break;
                case "book": infos.bookId = Number(key, value); break;
                case "story": infos.storyId = Number(key, value); break;
                case "season": infos.seasonId = Number(key, value); break;
            }
        }
        return infos;

        int Number(string key, string value)
        {
            if (!int.TryParse(value, CultureInfo.InvariantCulture, out int number))
                Log.Error($"Cannot parse deeplink parameter '{key}' ", gotoInfos);
            return number;
        }
    }
}
