using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Reads a story as a person would: checks the screen, taps, answers, types. The steps in readings/ are the names of its methods.</summary>
internal sealed class StoryReader(HeadlessHost host, Action<Func<bool>, string> waitUntil)
{
    /// <summary>Whether the game server was unreachable at any time.</summary>
    public bool HasFailed { get; private set; }

    public void Line(string expected)
    {
        waitUntil(() => Read() == expected, $"\"{expected}\", but the screen says \"{Read()}\"");
        // The next tap leads on only when the line is complete.
        waitUntil(() => UI_Dialogue.Instance is { TypeWriterInProgress: false }, "the line to be complete");
    }

    public void Tap()
    {
        WaitForTapArea();
        host.Tap(host.ScreenSize / 2);
    }

    /// <summary>Continues with the space key.</summary>
    public void Space()
    {
        WaitForTapArea();
        Key("Space");
    }

    public void Choice(string expected)
    {
        var choice = UI_Dialogue.Instance!._choiceDialogue;
        waitUntil(() => choice.IsShown && $"{choice.Choice1} | {choice.Choice2}" == expected, expected);
    }

    public void Choose(string answer)
    {
        host.AdvanceSeconds(0.5);                // answers are ignored until the reader can have seen them
        Press(ButtonOf(answer));
    }

    /// <summary>Taps an answer and presses Enter as soon as it appears. Both are ignored, because the reader can't have seen the answer yet.</summary>
    public void Hasty(string answer)
    {
        var button = Scenes.Find(ButtonOf(answer))!;
        host.Tap(button.Rect.WorldCenter);
        Selection.Current = button;
        Key("Enter");
    }

    public void Key(string name)
    {
        var key = Enum.Parse<Key>(name);
        host.Tell(new InputEvent.KeyPressed(key));
        host.Tell(new InputEvent.KeyReleased(key));
        host.Advance();
    }

    public void Prompt() => waitUntil(() => UI_Dialogue.Instance!._inputUI.IsShown, "a field for a name");

    public void Type(string name)
    {
        host.Tell(new InputEvent.Typed(name));
        host.Advance();
        Press("Confirm");
    }

    /// <summary>Enters the heroine's first and last name, for which a story asks at its beginning.</summary>
    public void Names(string names)
    {
        waitUntil(() => AIOAvatarSettings.Instance is { IsShown: true }, "the page for the heroine's name");
        foreach (var (field, name) in new[] { "FirstName", "LastName" }.Zip(names.Split(' ')))
        {
            Press(field);
            host.Tell(new InputEvent.Typed(name));
            host.Advance();
        }
        Key("Enter");
    }

    public void Wait(string seconds) => host.AdvanceSeconds(int.Parse(seconds));

    /// <summary>Waits for the page before a secret scene, whose door is "open" or "shut", and taps until the buttons are shown.</summary>
    public void Door(string state)
    {
        waitUntil(() => AIOUnlockSecretScene.Instance is { IsShown: true } page && page.IsSuccess == (state == "open"),
            $"the page of a secret scene that is {state}");
        waitUntil(() =>
        {
            Tap();
            return AIOUnlockSecretScene.Instance!._selectionPage.IsShown;
        }, "the buttons of the secret scene");
        host.AdvanceSeconds(0.5);
    }

    /// <summary>Sets the reader's diamonds to 0.</summary>
    public void Poor() => CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 0);

    /// <summary>Buys a pack in the small shop that opens by itself over a story.</summary>
    public void Buy(string pack)
    {
        waitUntil(() => AIOInGameMiniShopPage.Instance is { IsShown: true }, "the small shop");
        host.AdvanceSeconds(1);
        host.Tap(Scenes.Find(pack)!.GetBelow<Button>().First().Rect.WorldCenter);
        host.AdvanceSeconds(0.5);
        Press("Buy");
    }

    /// <summary>Closes the page that confirms a purchase, and checks that the story has waited behind it.</summary>
    public void Bought()
    {
        waitUntil(() => UI_ItemPurchased.Instance is { IsShown: true }, "the page that confirms the purchase");
        host.AdvanceSeconds(1);
        Assert.That((UI_Dialogue.Instance!.TypeWriterInProgress, UI_UnlockedImage.Instance!.IsShown), Is.EqualTo((false, false)));
        Key("Enter");
    }

    public void Picture()
    {
        waitUntil(() => UI_UnlockedImage.Instance is { IsShown: true }, "the picture that was won");
        host.AdvanceSeconds(1.5);
    }

    /// <summary>Waits for the page of a bonus story that was found while reading, and leaves the story for later.</summary>
    public void Bonus(string title)
    {
        waitUntil(() => AIOUnlockVelamy.Instance is { IsShown: true } page && page._introSideStoryTitle!.Text == title, $"the bonus story {title}");
        host.AdvanceSeconds(0.5);
        Tap();
        waitUntil(() => AIOUnlockVelamy.Instance!._mainPage.IsShown, "the description of the bonus story");
        Press("SkipStory");
    }

    public void Gift(string amount)
    {
        waitUntil(() => AIORewardDisplay.Instance is { IsShown: true }, "a gift");
        host.AdvanceSeconds(1.2);
        Tap();
        var page = AIORewardDisplay.Instance!._rewardDisplayPage;
        waitUntil(() => page.IsShown && page._rewards[0].Text.Contains(amount), $"{amount} in the gift");
        Press("Take");
    }

    /// <summary>Makes the game server unreachable ("away") or reachable again ("back").</summary>
    public void Server(string state)
    {
        ProgramTest.IsServerAway = state == "away";
        HasFailed = true;
    }

    /// <summary>Waits for a message about an error and closes it.</summary>
    public void Alert()
    {
        waitUntil(() => UI_Alert.Instance is { IsShown: true }, "an alert about the error");
        Press("OK", static () => UI_Alert.Instance?._mainButton);
        host.AdvanceSeconds(0.5);                // the scene may be loaded again
    }

    public void Card(string title)
    {
        waitUntil(() => UI_NewChapter.Instance is { IsShown: true, _nextUI.IsShown: true } card && card.Text!.EndsWith(title), $"the card of {title}");
        Tap();
    }

    /// <summary>Waits until the stage has this colour mood.</summary>
    public void Mood(string name) => waitUntil(() => LooksController.Instance.CurrentLook.name == name, $"{name} colours");

    public void End() => waitUntil(() => UI_EndGame.Instance is { IsShown: true }, "the end of the story");

    /// <summary>Presses a button as soon as it accepts input, which it doesn't while it is still appearing.</summary>
    public void Press(string name) => Press(name, () => Scenes.Find(name));

    /// <param name="find">Called in each frame, because another scene may be loaded meanwhile.</param>
    private void Press(string name, Func<SceneObject?> find)
    {
        waitUntil(() => find() is { } button && IsReached(button), $"the button {name} to accept a press");
        host.Tap(find()!.Rect.WorldCenter);
    }

    private static bool IsReached(SceneObject item)
    {
        var hit = Pointer.Find(item.Rect.WorldCenter);
        while (hit != null && hit != item)
            hit = hit.Parent;
        return hit != null;
    }

    private static string ButtonOf(string answer) => UI_Dialogue.Instance!._choiceDialogue.Choice1 == answer ? "Answer1" : "Answer2";

    /// <summary>Waits until the page can be tapped, and half a second more, as if the reader looked at it.</summary>
    private void WaitForTapArea()
    {
        waitUntil(() => Pointer.Find(host.ScreenSize / 2)?.Get<TapArea>() != null, "the page to accept taps");
        host.AdvanceSeconds(0.5);
        if (UI_AdvancedTutorials.Instance is not { IsShown: true } card)
            return;
        waitUntil(() => !card.IsShown, "the tutorial card to close");
        host.AdvanceSeconds(1);
    }

    /// <summary>Returns the line on the screen, with its speaker.</summary>
    private static string Read()
    {
        if (UI_Dialogue.Instance is not { _mainDialogue: { IsShown: true } paper } dialogue)
            return "nothing";
        string text = Regex.Replace(paper.Text ?? "", "<[^>]+>", "");
        return dialogue._speakerUI is { IsShown: true } speaker ? $"{speaker.Text}: {text}" : text;
    }
}
