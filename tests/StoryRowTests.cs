/*
 * Checks how single values from the server turn into the fields of a HistoireDBRow, and how
 * HistoireDB gathers such rows into a table. Most tests hand a small JSON object to Row and look
 * at one property, with cases for missing, empty, null and wrongly typed values. The last one
 * loads whole answers, whose parts are texts made by Line, and checks what the table keeps.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>How the lines of a story are read from what the server sends.</summary>
public sealed class StoryRowTests : AppTest
{
    /// <summary>
    /// Empty parts are dropped, but spaces are kept: the second case gives "a" and " b", hence two
    /// spaces. More than one number in 'next' adds the type "pre-choice".
    /// </summary>
    [TestCase("""{"type":"a;;b","next":"41,42"}""", "a b pre-choice")]
    [TestCase("""{"type":"a; b","next":"41"}""", "a  b")]
    [TestCase("{}", "")]
    public void Types_stand_between_semicolons(string json, string types) =>
        Assert.That(string.Join(' ', Row(json)._TYPES), Is.EqualTo(types));

    [TestCase("0", true)]
    [TestCase("\"yes\"", true)]
    [TestCase("\"FALSE\"", false)]
    [TestCase("\"\"", false)]
    [TestCase("null", false)]
    public void Any_text_but_false_vibrates(string value, bool vibrates) =>
        Assert.That(Row($$"""{"vibrationtel":{{value}}}""")._VIBRATIONTEL, Is.EqualTo(vibrates));

    [TestCase("1", true)]
    [TestCase("1.0", true)]
    [TestCase("\"1\"", false)]
    [TestCase("true", false)]
    public void Only_the_number_1_says_that_a_secret_scene_is_bought(string value, bool bought) =>
        Assert.That(Row($$"""{"sb":{{value}}}""")._SECRET_SCENE_BOUGHT, Is.EqualTo(bought));

    /// <summary>
    /// A blank text gives null, not an empty list. A part that isn't a number becomes 0 instead of
    /// being left out, so the others keep their places.
    /// </summary>
    [TestCase("\" \"", null)]
    [TestCase("2", new[] { 2 })]
    [TestCase("\"1,x,3\"", new[] { 1, 0, 3 })]
    public void Speakers_are_places_of_figures(string value, int[]? places) =>
        Assert.That(Row($$"""{"pnjspeaking":{{value}}}""")._PNJSPEAKING, Is.EqualTo(places));

    /// <summary>
    /// 'var' turns a choice into an input only when it has a value, and without "choix" it has no
    /// effect. In "time;choix" the earlier type wins.
    /// </summary>
    [TestCase("""{"type":"choix"}""", "Choice")]
    [TestCase("""{"type":"choix","var":"$boat"}""", "Input")]
    [TestCase("""{"type":"time;choix"}""", "Time")]
    [TestCase("""{"type":"cutscene_3"}""", "Cutscene")]
    [TestCase("""{"var":"$boat"}""", "Dialogue")]
    [TestCase("""{"type":"choix","var":null}""", "Choice")]
    public void The_first_type_that_says_so_makes_the_kind(string json, string kind) =>
        Assert.That(Row(json).TypeDialogue.ToString(), Is.EqualTo(kind));

    [Test]
    public void The_stage_gets_four_places_of_each_kind_but_only_the_sounds_there_are()
    {
        // The picture's name is put in lower case, but that of a sound isn't. A volume of 0 stays
        // 0, while an empty one becomes 1. Sounds 2 and 3 are left out, and "Bell" still keeps its
        // number 4.
        var row = Row("""{"bg1img":"Pier_Zoom","bg1x":"1.5","bg1zoom":"2|1","sound1":"rain","sound1volume":0,"sound4":"Bell","sound4volume":""}""");
        Assert.That(row.GetBackgroundsParameters(), Is.EqualTo(new[]
        {
            new SceneryParameters(1, "pier_zoom", 1.5f, 0, "", "", "2|1"),
            SceneryParameters.Empty, SceneryParameters.Empty, SceneryParameters.Empty,
        }));
        Assert.That(row.GetCharactersParameters(), Is.EqualTo(Enumerable.Repeat(SceneryParameters.Empty, 4)));
        Assert.That(row.GetSoundsParameters(), Is.EqualTo(new[]
        {
            new SceneryParameters(1, null, soundName: "rain", soundLoop: true, soundVolume: 0),
            new SceneryParameters(4, null, soundName: "Bell", soundVolume: 1),
        }));
    }

    [Test]
    public void An_answer_without_a_line_leaves_the_last_ones_and_a_line_sent_twice_counts_once()
    {
        var table = new HistoireDB();
        // The key is made of chapter, scene and phrase, so "again" meets the key of "first" and is
        // dropped with an error.
        Assert.That(table.LoadJSONRequest(new Json { ["info"] = Line(1, "first"), ["alternative"] = Line(2, "other"), ["secret"] = Line(1, "again") }));
        // Without "info" the whole answer is refused, so phrase 3 must not appear in the table.
        Assert.That(table.LoadJSONRequest(new Json { ["alternative"] = Line(3, "lost") }), Is.False);
        Assert.That(table.ToString(), Is.EqualTo("PHRASE_1_2_1\nPHRASE_1_2_2\n"));
        Assert.That(table.GetFirstRow()!._TEXT, Is.EqualTo("first"));
        ExpectError("Key: PHRASE_1_2_1");
        ExpectError("PHRASE_1_2_1 TWICE");
    }

    /// <summary>
    /// The chapter is a number and the scene a text, and both have to work as parts of the key.
    /// </summary>
    private static string Line(int phrase, string text) => $$"""{"chapitre":1,"scene":"2","phrase":{{phrase}},"text":"{{text}}"}""";

    private static HistoireDBRow Row(string json) => new(Json.Parse(json, "test"));
}
