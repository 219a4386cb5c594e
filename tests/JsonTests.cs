/*
 * Fixes how Json reads, converts, merges and writes documents. Text goes in through Json.Parse,
 * whose second argument is the name that the log uses for a broken document, and most results are
 * compared as written text, which checks order and number spelling too. Missing or broken input
 * yields a value of kind None instead of an exception.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle.Tests;

public class JsonTests : EngineTest
{
    /// <summary>
    /// Spellings such as 0.50 and 12.0 survive a round trip only if a number keeps its text.
    /// </summary>
    private const string Everything =
        """{"ok":true,"rate":0.50,"count":12.0,"ticks":638400000000000000,"name":"Zoé & \"Bo\"","none":null,"list":[1,[2]],"obj":{"b":1,"a":{}}}""";

    /// <summary>
    /// Each reading is null when the text does not fit it. 4000000000 exceeds the int range but is
    /// a number, 1e3 is no Int although it is whole, and 1e999 overflows. Flags ignore case and
    /// outer spaces, but 1 is no flag.
    /// </summary>
    [TestCase("\"12\"", "12", 12, 12.0, null)]
    [TestCase("12", "12", 12, 12.0, null)]
    [TestCase("-12.50", "-12.50", null, -12.5, null)]
    [TestCase("1e3", "1e3", null, 1000.0, null)]
    [TestCase("1e999", "1e999", null, null, null)]
    [TestCase("\"NaN\"", "NaN", null, null, null)]
    [TestCase("4000000000", "4000000000", null, 4e9, null)]
    [TestCase("true", "True", null, null, true)]
    [TestCase("\" FALSE \"", " FALSE ", null, null, false)]
    [TestCase("1", "1", 1, 1.0, null)]
    [TestCase("null", null, null, null, null)]
    [TestCase("\"\"", "", null, null, null)]
    [TestCase("[1]", null, null, null, null)]
    [TestCase("{\"a\":1}", null, null, null, null)]
    public void A_scalar_reads_as_whatever_its_text_can_mean(string json, string? text, int? whole, double? number, bool? flag)
    {
        var value = Json.Parse(json, "case");
        Assert.That((value.Text, value.Int, value.Number, value.Flag), Is.EqualTo((text, whole, number, flag)));
    }

    [Test]
    public void Numbers_read_alike_in_every_culture()
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            // French writes a decimal comma, so code that followed the culture would give "0,5".
            CultureInfo.CurrentCulture = new CultureInfo("fr-FR");
            Json half = 0.5;
            Assert.That((half.ToString(), Json.Parse("\"1.5\"", "case").Number), Is.EqualTo(("0.5", 1.5)));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    /// <summary>
    /// Passes through Clone as well, so a copy that lost order or spelling would fail here.
    /// </summary>
    [Test]
    public void A_document_is_written_as_it_was_read() =>
        Assert.That(Json.Parse(Everything, "case").Clone().ToString(), Is.EqualTo(Everything));

    /// <summary>
    /// A lone surrogate is replaced while writing, because Parse rejects its escaped form, as the
    /// broken documents below show.
    /// </summary>
    [Test]
    public void Half_a_character_is_written_as_a_whole_one() =>
        Assert.That(Json.Parse(Json.List("a\ud83c").ToString(), "case")[0].Text, Is.EqualTo("a\uFFFD"));

    [TestCase("\uFEFF{\"a\":1}", "{\"a\":1}")]
    [TestCase("{\"a\":1, // why\n \"b\":[2,],}", "{\"a\":1,\"b\":[2]}")]
    [TestCase("{\"a\":1,\"b\":2,\"a\":3}", "{\"a\":3,\"b\":2}", Description = "of a repeated name the last value counts, at the position of the first")]
    [TestCase("", "")]
    [TestCase(" \n", "")]
    public void Reading_is_tolerant(string text, string read) => Assert.That(Json.Parse(text, "case").ToString(), Is.EqualTo(read));

    /// <summary>
    /// Comments and trailing commas are tolerated, but anything after the first complete value is
    /// not.
    /// </summary>
    [TestCase("{\"a\":")]
    [TestCase("{\"a\":1} x")]
    [TestCase("{\"a\":1}{}")]
    [TestCase("<html>")]
    [TestCase("\"\\ud83c\"")]
    public void A_broken_document_is_none_and_the_log_names_it(string text)
    {
        Assert.That(Json.Parse(text, "graph.json").Kind, Is.EqualTo(JsonKind.None));
        ExpectError("graph.json");
    }

    [Test]
    public void What_is_missing_can_be_asked_further()
    {
        var json = Json.Parse(Everything, "case");
        // Each step into nothing gives None again, so a chain of lookups needs no checks in
        // between.
        Assert.That(json["no"]["such"][3].Kind, Is.EqualTo(JsonKind.None));
        Assert.That((json["none"].Kind, json["none"].HasValue), Is.EqualTo((JsonKind.Null, false)));
        Assert.That(json["obj"][0].Int, Is.EqualTo(1), "the members of an object can be read by index");
        // The object has two members, so index 2 is just past its end.
        Assert.That(json["obj"][2].Kind, Is.EqualTo(JsonKind.None));
    }

    [Test]
    public void A_merged_tree_keeps_its_order_and_a_clone_goes_its_own_way()
    {
        var first = Json.Parse("""{"a":1,"b":{"x":1}}""", "first");
        var copy = first.Clone();
        // Replaces whole values without merging deeper: b loses x but keeps its place, and c is
        // appended.
        foreach (var (name, value) in Json.Parse("""{"b":{"y":2},"c":3}""", "second").Members)
            first[name] = value;
        first["b"]["z"] = Json.List("new", false, Json.Null);
        // Assigning None removes the member, whereas Json.Null above is written as null.
        first["a"] = Json.None;
        Assert.That(first.ToString(), Is.EqualTo("""{"b":{"y":2,"z":["new",false,null]},"c":3}"""));
        Assert.That(copy.ToString(), Is.EqualTo("""{"a":1,"b":{"x":1}}"""));
    }
}
