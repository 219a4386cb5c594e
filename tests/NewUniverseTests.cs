/*
 * Checks that a universe with few entries gets usable colours and an overview page free of
 * leftovers. SetUp loads a graph with two universes before each test; the theme test reads colours
 * from it, and the page test shows both on the same page, one after the other.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>A new universe that has only a name and two colours so far, beside a complete one.</summary>
public sealed class NewUniverseTests : AppTest
{
    [SetUp]
    public void AddUniverse() => Finish(Progression.Instance.SetStaticGraphJson(Json.Parse("""
        {"universes":[{"m_name":"saltlight","games":["lantern"]},{"m_name":"snowline","color":"#ff0000","text_color":"#ffb0a0","games":[]}]}
        """, "A graph")));

    [Test]
    public void Its_rooms_have_its_colours_and_are_as_dark_as_others()
    {
        var rooms = Theme.Of("snowline");
        // The accent is the text colour as given, while the key colour is darkened from #ff0000 to
        // #630000. An unknown name falls back to the Saltlight theme.
        Assert.That((rooms.Accent, $"{rooms.Key}", Theme.Of("nowhere")), Is.EqualTo((Color.Hex("#ffb0a0"), "#630000ff", Theme.Saltlight)));
    }

    [Test]
    public void Its_page_has_nothing_of_the_universe_seen_before()
    {
        Show(AppScenes.Root("UI_AiO", null, AIOUniverseOverview.Template()));
        var page = AIOUniverseOverview.Instance!;
        var seen = new List<(bool, bool)>();
        // The order matters: the complete universe fills the text and the characters' tab first,
        // so anything left over would show under snowline.
        foreach (string name in new[] { "saltlight", "snowline" })
        {
            var universe = Progression.Instance.GetUniverse(name)!;
            if (name == "saltlight")
                universe.AddCharacter(Json.Parse("""{"name":"mara","games":[1],"forceDisplay":true}""", "A character"));
            Finish(page.SetUniverse(universe));
            seen.Add((page._universePage._text1.Text != "", page._charactersPage.TabButton!.Owner.Active));
        }
        Assert.That(seen, Is.EqualTo(new[] { (true, true), (false, false) }));
        ExpectError("SNOWLINE");                 // its texts are missing
        ExpectError("snowline");                 // and so are its pictures
    }
}
