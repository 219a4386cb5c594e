using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Reads a story as a person would: sees what the screen shows, taps, answers, types. Each step of a reading is one of its methods.</summary>
internal sealed class StoryReader(HeadlessHost host, Action<Func<bool>, string> waitUntil)
{
    /// <summary>There was an answer that nobody could trust.</summary>
    public bool HasFailed { get; private set; }

    public void Line(string expected)
    {
        waitUntil(() => Read() == expected, $"\"{expected}\", but the screen says \"{Read()}\"");
        // A page that is whole can be tapped.
        waitUntil(() => UI_Dialogue.Instance is { TypeWriterInProgress: false }, "the line to be complete");
    }

    public void Tap()
    {
        WaitForTapArea();
        host.Tap(host.ScreenSize / 2);
    }

    /// <summary>Goes on without the pointer.</summary>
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
        host.AdvanceSeconds(0.5);                // it has been seen
        Press(ButtonOf(answer));
    }

    /// <summary>Meant for the line before, and then Enter: both come before the answer was seen.</summary>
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

    /// <summary>The reader's own name, asked for where a story begins.</summary>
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

    /// <summary>The page before a secret scene, "open" or "shut".</summary>
    public void Door(string state)
    {
        waitUntil(() => AIOUnlockSecretScene.Instance is { IsShown: true } page && page.IsSuccess == (state == "open"), $"the page of a secret scene that is {state}");
        waitUntil(() =>
        {
            Tap();
            return AIOUnlockSecretScene.Instance!._selectionPage.IsShown;
        }, "the buttons of the secret scene");
        host.AdvanceSeconds(0.5);
    }

    /// <summary>There are no diamonds left.</summary>
    public void Poor() => CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 0);

    /// <summary>A pack of the shop that opens by itself over a story.</summary>
    public void Buy(string pack)
    {
        waitUntil(() => AIOInGameMiniShopPage.Instance is { IsShown: true }, "the small shop");
        host.AdvanceSeconds(1);
        host.Tap(Scenes.Find(pack)!.GetBelow<Button>().First().Rect.WorldCenter);
        host.AdvanceSeconds(0.5);
        Press("Buy");
    }

    /// <summary>The page that says so. The story waits behind it.</summary>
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

    /// <summary>A story that reading has opened. It is bought, and left for later.</summary>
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

    /// <summary>Nothing comes from the server while it is "away", until it is "back".</summary>
    public void Server(string state)
    {
        string away = $"{ConfigSettings.Settings.CryptoKey} away";
        ConfigSettings.Settings.CryptoKey = state == "away" ? away : away[..^(2 * " away".Length)];
        HasFailed = true;
    }

    /// <summary>Something went wrong, and the reader is told.</summary>
    public void Alert()
    {
        waitUntil(() => UI_Alert.Instance is { IsShown: true }, "an alert about the error");
        Press("OK", static () => UI_Alert.Instance?._mainButton);
        host.AdvanceSeconds(0.5);                // the scene may begin anew
    }

    public void Card(string title)
    {
        waitUntil(() => UI_NewChapter.Instance is { IsShown: true, _nextUI.IsShown: true } card && card.Text!.EndsWith(title), $"the card of {title}");
        Tap();
    }

    /// <summary>The colours of the stage.</summary>
    public void Mood(string name) => waitUntil(() => LooksController.Instance.CurrentLook.name == name, $"{name} colours");

    public void End() => waitUntil(() => UI_EndGame.Instance is { IsShown: true }, "the end of the story");

    /// <summary>Presses a button as soon as it can be reached: what only just comes takes no press.</summary>
    public void Press(string name) => Press(name, () => Scenes.Find(name));

    /// <param name="find">Asked anew in each frame: another scene may come meanwhile.</param>
    private void Press(string name, Func<SceneObject?> find)
    {
        waitUntil(() => find() is { } button && IsReached(button), $"{name} to accept a press");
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

    /// <summary>It is there, and has been seen.</summary>
    private void WaitForTapArea()
    {
        waitUntil(() => Pointer.Find(host.ScreenSize / 2)?.Get<TapArea>() != null, "the page to accept taps");
        host.AdvanceSeconds(0.5);
        if (UI_AdvancedTutorials.Instance is not { IsShown: true } card)
            return;
        waitUntil(() => !card.IsShown, "the tutorial card to close");
        host.AdvanceSeconds(1);
    }

    /// <summary>What can be read now.</summary>
    private static string Read()
    {
        if (UI_Dialogue.Instance is not { _mainDialogue: { IsShown: true } paper } dialogue)
            return "nothing";
        string text = Regex.Replace(paper.Text ?? "", "<[^>]+>", "");
        return dialogue._speakerUI is { IsShown: true } speaker ? $"{speaker.Text}: {text}" : text;
    }
}
