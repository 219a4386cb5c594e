/*
 * Checks what ContactUs.ShowContact hands to the launcher. Listen replaces the launcher with a
 * list before each test, so no program starts and every address can be read afterwards.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tests which address is opened when a reader asks for help.</summary>
public sealed class SupportTests : AppTest
{
    private readonly List<string> _opened = [];

    [SetUp]
    public void Listen()
    {
        _opened.Clear();
        UrlOpener.Instance.Launch = _opened.Add;
        SavesManager.Instance.SetId("a&b=c");
        MyPrefs.SetString(VantorPrefs.PLAYER_IP_LOCATION, "FR");
    }

    /// <summary>
    /// The id a&amp;b=c is escaped to a%26b%3Dc, since a raw &amp; would start another field, while
    /// the slashes in 1/0/0 stay. A file address opens nothing, so SingleOrDefault gives null.
    /// </summary>
    [TestCase("https://help.corvelle.example/ask?p=${progress}&c=${country}&g=${gameId}", "https://help.corvelle.example/ask?p=1/0/0&c=FR&g=a%26b%3Dc")]
    [TestCase("https://help.corvelle.example/", "https://help.corvelle.example/")]
    [TestCase("file:///etc/passwd", null)]
    public void An_address_with_gaps_is_filled_and_opened(string way, string? expected)
    {
        ConfigSettings.Settings.tovric = way;
        ContactUs.ShowContact();
        Assert.That(_opened.SingleOrDefault(), Is.EqualTo(expected));
    }

    [TestCase("mail")]
    [TestCase("tovric")]
    public void Without_a_desk_a_mail_is_begun(string way)
    {
        ConfigSettings.Settings.tovric = way;
        ConfigSettings.Settings.praxonTovricEnabled = false;
        ContactUs.ShowContact();
        // Single also fails if two addresses are opened.
        Assert.That(_opened.Single(), Does.StartWith("mailto:help@corvelle.example?subject=").And.Contains("Id%20:%20a%26b%3Dc%0a").And.Not.Contains("H%20:"));
    }
}
