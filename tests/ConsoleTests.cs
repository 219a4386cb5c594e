/*
 * Opens the hidden console by touches or keys, reads its log and runs commands. GivePassword sets
 * the hash of "tide" before each test, and OpenConsole relies on it when it types that word. Fill
 * writes numbered log entries, by which the tests recognise what is scrolled or copied.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class ConsoleTests : AppTest
{
    /// <summary>
    /// Inside this class the name hides the Console of the system.
    /// </summary>
    private static ConsoleUI Console => ConsoleUI.Instance;

    private static bool AsksForPassword => Console._consoleRootUI.Active && Console._consolePasswordUI.Active;

    [SetUp]
    public void GivePassword() => Console._passwordMD5 = MD5.Md5Sum("tide");

    /// <summary>Two fingers stay at the sides at half height. The third one moves to these heights; "+" and "-" add and remove a fourth.</summary>
    [TestCase("0.1 0.5 0.9 0.5 0.1", true)]
    [TestCase("0.1 0.2 0.5 0.5 0.9 0.5 0.33", true)]
    [TestCase("0.1 0.5 0.9 0.1", false)]
    [TestCase("0.1 0.5 0.1 0.5 0.9 0.5 0.1", false)]
    [TestCase("0.1 0.5 + - 0.9 0.5 0.1", false)]
    public void A_gesture_asks_for_the_password(string moves, bool opens)
    {
        // Positions are given as parts of the screen. A finger's first move also puts it down.
        void Touch(ulong finger, float x, float y) => Host.Tell(new InputEvent.TouchMoved(finger, new Vector2(x, y) * Host.ScreenSize));
        Touch(1, 0.1f, 0.5f);
        Touch(2, 0.9f, 0.5f);
        // The finger has to go from low to high and back through the middle. "0.1 0.5 0.9 0.1"
        // skips the middle on its way down, turning back at 0.5 spoils the gesture, and so does a
        // fourth finger, even if it is lifted again.
        foreach (string move in moves.Split(' '))
        {
            if (move == "+")
                Touch(4, 0.5f, 0.5f);
            else if (move == "-")
                Host.Tell(new InputEvent.TouchEnded(4));
            else
                Touch(3, 0.5f, float.Parse(move));
            Host.Advance();
        }
        Assert.That(AsksForPassword, Is.EqualTo(opens));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void Three_keys_open_it_where_there_is_a_password(bool hasPassword)
    {
        if (!hasPassword)
            Console._passwordMD5 = null;         // as in a release build
        HoldKeys();
        Assert.That(AsksForPassword, Is.EqualTo(hasPassword));
    }

    [Test]
    public void Who_reads_further_up_a_full_log_keeps_her_lines()
    {
        Fill(1100);
        OpenConsole();
        var scroll = Console._logScroll;
        Assert.That(scroll.verticalUnitPosition, Is.EqualTo(scroll.ScrollRange).And.Positive, "the console opens at the newest entry");
        scroll.SetVerticalPosition(4000);
        // The height of the whole content, which is the scroll range plus the visible part,
        // divided by the number of entries.
        float entry = (scroll.ScrollRange + scroll.viewport.Height) / LogManager.Instance.GetLogs().Count;
        Fill(10);
        Host.AdvanceSeconds(0.5);
        // Ten new entries push the ten oldest out of the full log. The lines being read move up by
        // ten entries, so the position must shrink by as much to keep them in view.
        Assert.That(scroll.verticalUnitPosition, Is.EqualTo(4000 - 10 * entry).Within(entry / 10));
    }

    [Test]
    public void Commands_set_up_the_automatic_reader_and_copy_the_newest_entries()
    {
        OpenConsole();
        Do("/autobot -choice best -speed fast -secret");
        Assert.That((Autobot.Instance.ChoiceMode, Autobot.Instance.Speed, Autobot.Instance.IsPlaying),
            Is.EqualTo((Autobot.ChoiceType.BEST, Autobot.SpeedMode.FAST, false)));
        Fill(300);
        Do("/copy");
        string[] copied = Clipboard.Instance.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        // Entries 0 to 299 were written, so the newest hundred begin at 200.
        Assert.That((copied.Length, copied[0], copied[^1]), Is.EqualTo((100, "Test Entry 200 ", "Test Entry 299 ")));
        // Commands are case-sensitive, so this one is unknown.
        Do("/Copy");
        ExpectError("Unknown command /Copy");
    }

    private static void Fill(int count)
    {
        for (int i = 0; i < count; i++)
            LogManager.Instance.Log("Test", LogLevel.DEBUG, $"Entry {i}", "");
    }

    private static void Do(string command)
    {
        Console._commandInput.Text = command;
        Console.DoCommand();
    }

    private void HoldKeys()
    {
        foreach (var key in new[] { Key.LeftShift, Key.RightShift, Key.RightControl })
            Host.Tell(new InputEvent.KeyPressed(key));
        Host.Advance();
    }

    private void OpenConsole()
    {
        HoldKeys();
        Host.Tell(new InputEvent.Typed("tide"));
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));
        Host.AdvanceSeconds(0.5);
    }
}
