/*
 * Checks how the entries of a layout become sections on a page, and how a long layout is built in
 * batches. Define runs before each test: it makes "row" the single known type and adds the
 * parameters that the tests look up. Builds that go batch by batch run as routines, which the
 * tests move on with Host.Advance. What they did is then read from the callbacks, the page's
 * children or the reported errors.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Pages are built from layouts: lists of section names with keys of their parameters.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class SectionTests : AppTest
{
    private readonly SceneObject _page = new("Page");

    [SetUp]
    public void Define()
    {
        ConfigSettings.Settings.aioSectionsLinker._sectionsList = [new("row", new Template(static () => new SceneObject { Components = { new Section() } }))];
        Show(_page);
        Finish(AIOToolsSections.LoadSectionDefinitionsJson());
        // The parameters are put in after loading has finished. There is no "new$3" and no "old"
        // among them, and the cases below rely on that gap.
        AIOToolsSections.SectionsDefinitionJSON["row"] = new Json { ["color"] = "type" };
        AIOToolsSections.SectionsDefinitionJSON["new"] = new Json { ["color"] = "new" };
        AIOToolsSections.SectionsDefinitionJSON["new$2"] = new Json { ["color"] = "second" };
    }

    /// <summary>
    /// An entry is a type, a name and an optional index after "$"; a further part, as in
    /// "row-new-old", is dropped. Parameters are looked up by the full name, then by the name
    /// without its index, so "new$3" gets those of "new". A name with neither, such as "old", gets
    /// the caller's default and not the colour of its type, which the bare "row" does get.
    /// </summary>
    [TestCase("row-new$2", "new$2", "new", "2", "second")]
    [TestCase("row-new$3", "new$3", "new", "3", "new")]
    [TestCase("row-old", "old", "old", null, "none")]
    [TestCase("row-new-old", "new", "new", null, "new")]
    [TestCase("row", null, null, null, "type")]
    public void An_entry_leads_to_its_parameters(string entry, string? full, string? name, string? index, string color)
    {
        var section = (Section)AIOToolsSections.InstantiateSection(entry, _page, 0)!;
        Assert.That(section.Key, Is.EqualTo((full, name, index)));
        Assert.That(section.GetStringJsonValueOrDefault("color", "none"), Is.EqualTo(color));
    }

    /// <summary>
    /// The step callback receives the sections built so far after each full batch: 7 entries by 3
    /// give 3 and 6, and the seventh is covered by the end callback alone. A step of 0 works like
    /// 1, and an empty layout still reports its end.
    /// </summary>
    [TestCase(7, 3, "3 6 end")]
    [TestCase(6, 3, "3 6 end")]
    [TestCase(2, 0, "1 2 end")]
    [TestCase(0, 3, "end")]
    public void A_page_fills_batch_by_batch(int count, int step, string expected)
    {
        var calls = new List<string>();
        VantorRoutineHost.Start(AIOToolsSections.AsyncInstantiateSectionsHierarchy(
            Layout(count), _page, null, null, step, sections => calls.Add($"{sections.Count}"), _ => calls.Add("end")));
        Host.Advance(20);
        Assert.That(string.Join(' ', calls), Is.EqualTo(expected));
    }

    [Test]
    public void An_unknown_section_takes_its_number_and_leaves_no_trace()
    {
        // An ID is the place in the layout: "nothing" uses up 0 and the empty entry 1, so
        // "row-new" gets 2.
        var sections = AIOToolsSections.InstantiateSectionsHierarchy(Json.List("nothing", "", "row-new"), _page);
        Assert.That(sections.Select(section => section.ID), Is.EqualTo(new[] { 2 }));
        Assert.That(_page.Children, Has.Count.EqualTo(1));
    }

    [Test]
    public void A_new_build_ends_the_older_one_of_the_page()
    {
        int ends = 0;
        void Build() => VantorRoutineHost.Start(AIOToolsSections.AsyncInstantiateSectionsHierarchy("all", new Json { ["all"] = Layout(5) }, _page, null, 2,
            null, _ => ends++));
        Build();
        // The second build starts before the first has ended. One end and 5 children show that the
        // first build never reports its end and that its sections don't stay on the page.
        Host.Advance(2);
        Build();
        Host.Advance(20);
        Assert.That((ends, _page.Children.Count), Is.EqualTo((1, 5)));
    }

    [Test]
    public void A_layout_that_is_missing_or_no_list_is_told()
    {
        var root = new Json { ["one"] = "row" };
        foreach (string key in new[] { "one", "other" })
            VantorRoutineHost.Start(AIOToolsSections.AsyncInstantiateSectionsHierarchy(key, root, _page, null, 1, null,
                _ => Assert.Fail("There are no sections, so there is no callback.")));
        Host.Advance(5);
        ExpectError("JSON not an Array");
        ExpectError("Node : other was not found in Json : ");
    }

    [Test]
    public void The_first_section_with_a_picture_lights_the_page_whichever_comes_first()
    {
        var page = AIORewardsPage.Template();
        var sections = AIOToolsSections.InstantiateSectionsHierarchy(Layout(3), page);
        var pictures = sections.Select(static _ => new Sprite(Texture.FromPixels("", 32, 18, new byte[4 * 32 * 18]))).ToArray();
        // The pictures arrive in the order 1, 2, 0. Section 0 still wins, although it is last,
        // because its place in the layout counts and not the time of arrival.
        foreach (int next in new[] { 1, 2, 0 })
            AIOAbstractPage.LightRoom(sections[next], pictures[next]);
        Assert.That(page.Get<AIOAbstractPage>()!._roomLight!.Source, Is.EqualTo(pictures[0]));
    }

    private static Json Layout(int count) => Json.List([.. Enumerable.Repeat<Json>("row-new", count)]);

    private sealed class Section : AIOAbstractSection
    {
        public (string? Full, string? Name, string? Index) Key => (_fullNodeName, _sectionName, _index);
    }
}
