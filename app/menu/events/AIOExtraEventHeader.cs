/*
 * Fills the event header with texts and a picture, and fades the picture as the height changes.
 * SetExtraEvents stores the event, sets the colors, requests the picture and writes the texts
 * through OnLocalizeEventHandler, which also serves a change of language. UpdateHeight lets the
 * base resize the header and then starts the fade.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The header of a page about one event. Folded, it shows only the name and the time left.</summary>
internal sealed partial class AIOExtraEventHeader : AiOAutoResizableHeader
{
    internal readonly Picture _backgroundImage = new() { CatchesPointer = false };
    /// <summary>
    /// Index 0 is the title of the open header, index 1 that of the folded band. _daysCount follows
    /// the same order.
    /// </summary>
    internal readonly Label[] _extraEventTitle =
    [
        new() { Style = Theme.StoryName with { MaxLines = 1 } },
        new() { Style = Theme.PageTitle with { MaxLines = 1 } },
    ];
    internal readonly Label _extraEventDescription = new() { Style = Theme.Body.InLines(2) with { Color = Theme.SecondaryTextColor } };
    internal readonly Label[] _daysCount = [new() { Style = _note }, new() { Style = _note }];
    internal readonly Label[] _storiesUnlocked = [new() { Style = _note }];

    private EventStories? _eventStories;

    public void SetExtraEvents(EventStories? group)
    {
        if (group == null)
            return;
        _eventStories = group;
        SetColors(Theme.Of(group.Universe?.MachineName));
        // Ends a fade that began with the previous picture before the new one is requested. The
        // name is the key under which UpdateHeight starts it.
        StopRoutine(nameof(UpdateBackgroundAlphaRoutine));
        _backgroundImage.Expect(group.GetAsyncHeaderSprite);
        OnLocalizeEventHandler();
        TriggerProcessScripts();
    }

    public override void UpdateHeight(float value)
    {
        base.UpdateHeight(value);
        // Until the picture has arrived there is nothing to fade.
        if (_backgroundImage.Sprite != null)
            StartRoutine(nameof(UpdateBackgroundAlphaRoutine), UpdateBackgroundAlphaRoutine());
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_eventStories is not { } group)
            return;
        _extraEventTitle.SetTextToLabels(group.DisplayName);
        string left = group.DisplayExpireCountdown;
        // Makes the first letter small by the rules of the current culture: "Ends today" becomes
        // "ends today". The test for "" is needed because left[0] would throw.
        _daysCount.SetTextToLabels(left == "" ? left : char.ToLower(left[0], DateParser.GetCurrentCultureInfo()) + left[1..]);
        string text = group.DisplayDescription ?? "";
        // An empty description, or one that contains a dollar sign, is hidden, so the column
        // closes up.
        _extraEventDescription.Owner.Active = text != "" && !text.Contains('$');
        _extraEventDescription.Text = text;
        _storiesUnlocked.SetTextToLabels(i18n.Translate("EXTRA_EVENT_UNLOCKED_COUNT")
            .Replace("{X}", $"{group.UnlockedCount}").Replace("{Y}", $"{group.UnlockedMax}"));
    }

    private Coroutine UpdateBackgroundAlphaRoutine() => FadeBackground(_backgroundImage);
}
