/*
 * Checks helpers for text, numbers, curves, rectangles, digests and colours by giving each an
 * input and comparing the result. The helpers need no scene and no host, so the class has no base
 * class and its tests share nothing.
 */
using Corvelle.Engine;
using RectangleF = System.Drawing.RectangleF;

namespace Corvelle.Tests;

/// <summary>Examples for the small helper methods that the whole app uses.</summary>
public sealed class ToolkitTests
{
    /// <summary>
    /// Two asterisks give the icon a colour of its own, a single one leaves it in the colour of the
    /// text. Only known tags are translated, so h2 stays.
    /// </summary>
    [TestCase("Tap ** then [ICON_ENERGY]", "Tap <sprite index=0 color=#a3d5f4> then <sprite index=10>")]
    [TestCase("a*b >>", "a<sprite index=0>b <sprite index=1>")]
    [TestCase("<h1>Title</h1><name>Ann</name>", "<size=200%>Title</size><size=120%>Ann</size>")]
    [TestCase("<h2>as it is</h2>", "<h2>as it is</h2>")]
    public void Markup_becomes_tags(string text, string expected) => Assert.That(text.FormatAllMarkup(), Is.EqualTo(expected));

    /// <summary>
    /// In the first case aab becomes ab, which holds the token again, and then b. A replacement
    /// that contains the token is put in only once, or it would never end. An empty token changes
    /// nothing, and null deletes.
    /// </summary>
    [TestCase("aab", "ab", "b", "b")]
    [TestCase("a$b", "$", "$$", "a$$b", Description = "the replacement contains the token")]
    [TestCase("x", "", "y", "x")]
    [TestCase("abc", "b", null, "ac")]
    public void Replacing_goes_on_until_no_token_is_left(string text, string token, string? replacement, string expected) =>
        Assert.That(text.ReplaceAll(token, replacement), Is.EqualTo(expected));

    [Test]
    public void A_replacement_that_grows_for_ever_ends() => Assert.That("aabb".ReplaceAll("ab", "bbaa").Length, Is.LessThan(1000));

    /// <summary>
    /// Three words give the first and the last initial, unless the last is an addition like "jr.".
    /// Four words give the first two letters of the first word, and a number gives no initial.
    /// </summary>
    [TestCase("ann bee cee", "AC")]
    [TestCase("ann bee jr.", "AB")]
    [TestCase("ann", "A")]
    [TestCase("ann bee cee dee", "AN")]
    [TestCase("élodie 3", "É")]
    public void A_name_has_initials(string name, string expected) => Assert.That(name.ExtractInitialsFromName(), Is.EqualTo(expected));

    [Test]
    public void Texts_are_taken_apart()
    {
        Assert.Multiple(() =>
        {
            // The parts are trimmed, and an empty one at the end is kept.
            Assert.That(" a <split>b<split> ".CorvelleSplit(), Is.EqualTo(new[] { "a", "b", "" }));
            Assert.That("".CorvelleSplit(), Is.Null);
            Assert.That("a<br/> b\nc".HTMLSplit(), Is.EqualTo(new[] { "a", " b", "c" }));
            Assert.That(("lamp".ContainsAny("sea|am"), "lamp".ContainsAny("sea|sky")), Is.EqualTo((true, false)));
            // A written \n becomes a line break within an entry, while a real line break separates
            // entries. The one at the end adds no empty entry.
            Assert.That("one\\ntwo\r\nthree\n".StringToList(), Is.EqualTo(new[] { "one\ntwo", "three" }));
            // A line without a semicolon continues the value above it, and a line that begins with
            // # is left out.
            Assert.That("A;x\nmore\n#B;y\nC;z".ToCSVDictionary(), Is.EqualTo(new Dictionary<string, string> { ["A"] = "x<br/>more", ["C"] = "z" }));
            Assert.That("crème brûlée".RemoveDiacritics(), Is.EqualTo("creme brulee"));
        });
    }

    /// <summary>
    /// Rounding goes up and not away from zero, so -1.239 becomes -1.23. As a float, 1.1 is
    /// slightly more than 1.1 and must still not become 1.11.
    /// </summary>
    [TestCase(1.231f, 1.24f)]
    [TestCase(-1.239f, -1.23f)]
    [TestCase(1.1f, 1.1f)]
    [TestCase(2f, 2f)]
    public void Prices_round_up_to_two_decimals(float value, float expected) =>
        Assert.That(value.DecimalCeilTruncate(), Is.EqualTo(expected).Within(1e-6));

    /// <summary>
    /// The result doesn't depend on the culture of the computer. Text without a number gives 0
    /// instead of an exception.
    /// </summary>
    [TestCase("1,5", 1.5f)]
    [TestCase("1.5", 1.5f)]
    [TestCase("-0,25", -0.25f)]
    [TestCase(" 2,5 ", 2.5f)]
    [TestCase("--1", 1f)]
    [TestCase("abc", 0f)]
    public void Numbers_have_a_comma_or_a_point(string text, float expected) => Assert.That(MathAndConversions.FloatParse(text), Is.EqualTo(expected));

    [Test]
    public void Curves_ease_from_0_to_1()
    {
        CubicBezierCurve[] curves = [CubicBezierCurve.Linear, CubicBezierCurve.EaseIn, CubicBezierCurve.EaseOut, CubicBezierCurve.EaseInOut];
        Assert.Multiple(() =>
        {
            Assert.That(curves.Select(curve => (curve.GetPoint(0).Y, curve.GetPoint(1).Y)), Is.All.EqualTo((0f, 1f)));
            // Easing out is fast at first, so at half the time more than half the way is done; the
            // curve that eases at both ends is exactly at its middle.
            Assert.That(curves[2].GetPoint(0.5f).Y, Is.EqualTo(0.55625f).Within(1e-6));
            Assert.That(curves[3].GetPoint(0.5f).Y, Is.EqualTo(0.5f).Within(1e-6));
            Assert.That(curves[0].GetPoint(1.2f).Y, Is.GreaterThan(1), "values beyond 1 aren't clamped");
            Assert.That(curves[3].GetTangent(0).Y, Is.Zero, "the curve starts with a slope of 0");
            // Finding the parameter undoes GetPoint, as exactly as the precision that is passed.
            Assert.That(curves[0].GetClosestParam(curves[0].GetPoint(0.3f), 0.001f), Is.EqualTo(0.3f).Within(0.001f));
        });
    }

    /// <summary>
    /// The gaps of the first case are 3 and 4, which gives 5 across the corner. Rectangles that
    /// touch have the distance 0, and where they overlap in x only the gap in y counts.
    /// </summary>
    [TestCase(13, 14, 5, 5, 5)]
    [TestCase(10, 0, 5, 5, 0)]
    [TestCase(2, 13, 5, 5, 3)]
    public void Rectangles_have_a_distance(float x, float y, float width, float height, float expected) =>
        Assert.That(RectTools.Distance(new(0, 0, 10, 10), new(x, y, width, height)), Is.EqualTo(expected));

    [Test]
    public void Rectangles_combine() =>
        Assert.That(RectTools.CombineWith(new(0, 0, 10, 10), new(5, -5, 10, 10)), Is.EqualTo(new RectangleF(0, -5, 15, 15)));

    [Test]
    public void Digests_are_text()
    {
        Assert.Multiple(() =>
        {
            Assert.That(MD5.Md5Sum(""), Is.EqualTo("d41d8cd98f00b204e9800998ecf8427e"));
            Assert.That(MD5.Md5Sum("abc"), Is.EqualTo("900150983cd24fb0d6963f7d28e17f72"));
            // A digest has 128 bits, and at five bits per character that takes 26 characters.
            Assert.That(MD5.Md5Sum32(""), Has.Length.EqualTo(26));
            Assert.That(MD5.Md5Sum32(new MemoryStream("abc"u8.ToArray())), Is.EqualTo(MD5.Md5Sum32("abc")));
        });
    }

    /// <summary>
    /// Each letter holds five bits, and the last is filled up with zeros: 255 is 11111 and 11100,
    /// which gives 9 and h. Six bytes are 48 bits and need ten letters.
    /// </summary>
    [TestCase(new byte[] { 0 }, "yy")]
    [TestCase(new byte[] { 255 }, "9h")]
    [TestCase(new byte[] { 0x48, 0x65, 0x6c, 0x6c, 0x6f, 0x21 }, "jb1sa5dxrr")]
    public void Bytes_become_letters_and_back(byte[] data, string expected)
    {
        Assert.That(ZBase32Encoder.Encode(data), Is.EqualTo(expected));
        // Hyphens and blanks that a person adds while copying are skipped.
        Assert.That(ZBase32Encoder.Decode($"{expected[..1]}- {expected[1..]}"), Is.EqualTo(data));
    }

    [Test]
    public void A_colour_has_six_digits() => Assert.That(new Color(1, 0, 0, 0.5f).ToHex(addHashtag: true), Is.EqualTo("#FF0000"));
}
