namespace Corvelle;

/// <summary>The apps of the family, and what the game server calls their books.</summary>
internal static class VantorStaticDatas
{
    private static readonly Dictionary<string, int> _books = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Lantern_1"] = 101,
        ["Lantern_2"] = 102,
        ["Lantern_3"] = 103,
        ["Ninetides_1"] = 111,
        ["Vesper_1"] = 121,
        ["Cometyear_1"] = 131,
    };

    /// <param name="name">An app's name, "_" and a number, in any letter case.</param>
    /// <returns>0 when there is no such book.</returns>
    public static int GetBookIdFromName(string name) => _books.GetValueOrDefault(name);
}
