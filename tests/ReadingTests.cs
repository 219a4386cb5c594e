using System.Reflection;

namespace Corvelle.Tests;

/// <summary>
/// Reads whole stories with a real game server. The files in readings/ contain what the reader sees and does.
/// Each file is played twice; the second time, the current screen is loaded again after every line.
/// </summary>
[TestFixture(false)]
[TestFixture(true)]
public sealed class ReadingTests(bool reloads) : ServedTest
{
    private static IEnumerable<string> Readings =>
        Directory.GetFiles(Path.Combine(TestContext.CurrentContext.TestDirectory, "readings")).Select(file => Path.GetFileNameWithoutExtension(file));

    [TestCaseSource(nameof(Readings))]
    public void Reads_as_written(string reading)
    {
        OpenStory();
        var reader = new StoryReader(Host, WaitFor);
        int number = 0;
        foreach (string step in File.ReadLines(Path.Combine(TestContext.CurrentContext.TestDirectory, "readings", $"{reading}.txt")))
        {
            number++;
            if (step.Length == 0 || step[0] == '#')
                continue;
            var (verb, text) = step.Split((char[]?)null, 2, StringSplitOptions.RemoveEmptyEntries) is [var first, var rest]
                ? (first, rest.Trim())
                : (step.Trim(), null);
            TestContext.Out.WriteLine($"{number}: {step}");
            Do(reader, verb, text);
            if (reloads && verb == "line")
            {
                HistoireGoogleFU.GetInstance()!.Reload();
                Host.AdvanceSeconds(3);
                if (UI_AdvancedTutorials.Instance is { IsShown: true } card)
                    card.ClickOnPopup();
                // Loading a line again also opens its page again: the one for the heroine's name, or a picture that was won.
                if (AIOAvatarSettings.Instance is { IsShown: true })
                    reader.Press("ConfirmName");
                if (UI_UnlockedImage.Instance is { IsShown: true })
                    reader.Press("CloseImage");
                WaitFor(static () => HistoireGoogleFU.GetInstance()!.Status == HistoireGoogleFU.StatusType.Assets_Loaded, "the line to be loaded again");
                Host.AdvanceSeconds(1);
                Do(reader, verb, text);
            }
        }
        Assert.That(Server.Faults, Is.Empty);
        if (reader.HasFailed)
            ExpectError("Checksum");
        ExpectError("MissingAsset");
        ExpectError("Asset can't be found"); // the test stories have no pictures, but can be read without them
    }

    private static void Do(StoryReader reader, string verb, string? text)
    {
        var method = typeof(StoryReader).GetMethod(char.ToUpperInvariant(verb[0]) + verb[1..]) ?? throw new FormatException($"\"{verb}\" isn't a step: StoryReader has no such method.");
        method.Invoke(reader, BindingFlags.DoNotWrapExceptions, null, text == null ? [] : [text], null);
    }

    private void WaitFor(Func<bool> condition, string what)
    {
        for (double end = Host.Time + 60; !condition(); Host.Advance())
        {
            Assert.That(Host.Time, Is.LessThan(end), $"timed out waiting for {what}");
            if (UI_AdvancedTutorials.Instance is { IsShown: true } card)
                card.ClickOnPopup();             // the story waits until the card is closed
        }
    }
}
