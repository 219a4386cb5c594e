namespace Corvelle;

/// <summary>All apps, with their universes and the ids of their books on the game server.</summary>
internal static class VantorStaticDatas
{
    private const string Main = "Main";
    private const int NoBook = 0;

    private static readonly (string Name, string Short)[] _universes =
    [
        ("saltlight", "sl"), ("farorbit", "fo"), ("mistmere", "mm"), ("glassquarter", "gq"), ("winterline", "wl"), ("paperhill", "ph"),
    ];

    private static readonly (string Name, string Universe, int[] Books)[] _apps =
    [
        ("Lantern", "saltlight", [101, 102, 103]), ("Ninetides", "saltlight", [111]), ("Driftglass", "saltlight", [1, 25, 156]),
        ("Harbourmaster", "saltlight", [2, 26]), ("Greenbell", "saltlight", [3, 98]), ("Undertow", "saltlight", [4]),
        ("Mooring", "saltlight", [5]), ("Saltwife", "saltlight", [6]), ("Kelpsong", "saltlight", [7]),
        ("Lowwater", "saltlight", [8]), ("Ferryman", "saltlight", [9]),
        ("Vesper", "farorbit", [121]), ("Cometyear", "farorbit", [131]), ("Icepost", "farorbit", [10, 27]),
        ("Quietdeck", "farorbit", [11, 99]), ("Ringfall", "farorbit", [12]), ("Tinmoon", "farorbit", [13]),
        ("Farcall", "farorbit", [14]), ("Nightfreight", "farorbit", [15]),
        ("Reedhouse", "mistmere", [16, 140]), ("Coldsummer", "mistmere", [17]),
        ("Mirrorlane", "glassquarter", [18, 150]), ("Clockmaker", "glassquarter", [19]), ("Sixteenth", "glassquarter", [20]),
        ("Sleeper", "winterline", [21]), ("Lastcarriage", "winterline", [22]),
        ("Inkwell", "paperhill", [23]), ("Bindery", "paperhill", [24]),
    ];

    private static readonly Dictionary<string, int> _books = _apps
        .SelectMany(app => app.Books.Select((id, i) => (Name: $"{app.Name}_{i + 1}", Id: id)))
        .ToDictionary(book => book.Name, book => book.Id, StringComparer.OrdinalIgnoreCase);

    /// <summary>The multi-story app first.</summary>
    public static List<string> GetAllAppNames() => [Main, .. _apps.Select(app => app.Name)];

    /// <param name="appName">In any letter case.</param>
    /// <returns>Empty for an unknown app.</returns>
    public static string GetUniverseName(string appName) => IsSame(appName, Main)
        ? "AiO"
        : Array.Find(_apps, app => IsSame(app.Name, appName)).Universe ?? "";

    public static string GetUniverseNameFromShortname(string shortUniverseName) =>
        Array.Find(_universes, universe => IsSame(universe.Short, shortUniverseName)).Name ?? "";

    public static List<string> GetAllUniverseNames() => [.. _universes.Select(universe => universe.Name)];

    public static List<string> GetAppNamesFromUniverse(string? universeName) =>
        [.. _apps.Where(app => app.Universe == universeName).Select(app => app.Name)];

    /// <summary>Ids from 1 to 14 are the first books of single-story apps; all other ids give the multi-story app.</summary>
    public static string GetAppNameFromId(int id) => id is >= 1 and <= 14 ? Array.Find(_apps, app => app.Books[0] == id).Name : Main;

    public static string GetBookNameFromId(int id) => _books.FirstOrDefault(book => book.Value == id).Key ?? Main;

    /// <param name="name">An app's name, "_" and a number, in any letter case.</param>
    /// <returns>0 when there is no such book.</returns>
    public static int GetBookIdFromName(string name) => _books.GetValueOrDefault(name, NoBook);

    /// <summary>In the order of reading. The multi-story app counts as one book with the id 0.</summary>
    public static List<int> GetBookIdsForAppNames(string appName) => appName == Main
        ? [NoBook]
        : [.. Array.Find(_apps, app => IsSame(app.Name, appName)).Books ?? []];

    public static List<string> GetAllLanguages() => ["fr", "en", "es", "it", "de", "pt", "ru"];

    private static bool IsSame(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);
}
