/*
 * Fills one event of the list with its texts, its picture and a card for each story.
 * SetEventStories stores the event and calls UpdateUI, which starts UpdateUIRoutine on the shared
 * routine host. The routine creates one card per frame, and Loaded tells when it has ended. The
 * texts are written by OnLocalizeEventHandler, both from the routine and on a change of language.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An event in the list: its picture, the time left, and its stories.</summary>
internal sealed partial class AIOExtraEventRunningItem : VantorUI
{
    internal readonly Label _extraEventTitle = new() { Style = Theme.StoryName with { MaxLines = 1 } };
    internal readonly Label _extraEventDigest = new()
    {
        Style = Theme.ButtonWords with { MaxSize = 36, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) },
    };
    internal readonly Picture _mainImage = new();
    internal SceneObject _storiesPanel = null!;
    internal SceneObject _imageLoader = null!;

    private readonly List<AIOGraphSideStoryItem> _displayedItems = [];
    private EventStories? _eventStories;
    /// <summary>
    /// Null until the first UpdateUI, and Loaded is true then too. It therefore tells about the
    /// cards only once SetEventStories was called.
    /// </summary>
    private Routine? _updateUIRoutine;
    /// <summary>
    /// Cleared by the first run that has an event. Later runs return at once, so the cards are
    /// created a single time.
    /// </summary>
    private bool _needReload = true;

    public EventStories? EventStories => _eventStories;

    /// <summary>The items of its stories are created.</summary>
    public bool Loaded => _updateUIRoutine is not { IsRunning: true };

    /// <summary>Whether the event is the first of the list. Only there, the first story has a highlighted button.</summary>
    public bool IsFirst { get; set; }

    public void SetEventStories(EventStories group)
    {
        _eventStories = group;
        Owner.Name = group.MachineName;
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Two runs at the same time would both add cards to the panel, so a call during a run is
        // ignored.
        if (Loaded)
            _updateUIRoutine = VantorRoutineHost.Start(UpdateUIRoutine());
    }

    public void Clear() => _displayedItems.DestroyAll();

    protected override void OnCreate()
    {
        base.OnCreate();
        // Sets the shade and crop for the present orientation; otherwise they would wait for the
        // first change.
        OnAccessibilityChangeEventHandler();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The routine runs on the host and not on this object, so it has to be stopped here, or it
        // could go on adding cards to a destroyed item.
        _updateUIRoutine?.Stop();
    }

    /// <summary>Updates the texts. The time left isn't a running countdown.</summary>
    protected override void OnLocalizeEventHandler()
    {
        if (_eventStories is not { } group)
            return;
        int count = group.GetAllEventStories().Count;
        // The singular is for exactly 1; a count of 0 takes the plural.
        string stories = i18n.Translate(count == 1 ? "STORIES_COUNT_SINGULAR" : "STORIES_COUNT_PLURAL").Replace("{X}", $"{count}");
        _extraEventTitle.Text = group.DisplayName;
        // Narrow spaces part an icon from its text, two wide ones part the two groups. The icons
        // take the universe's accent color.
        _extraEventDigest.Text = $"{VantorUIAtlas.ICON_STORY}\u2002{stories}\u2003\u2003{VantorUIAtlas.ICON_TIMER}\u2002{group.DisplayExpireCountdown}"
            .FormatIconsMarkup().TintIcons(Theme.Of(group.Universe?.MachineName).Accent);
    }

    private async Coroutine UpdateUIRoutine()
    {
        if (_eventStories is not { } group || !_needReload)
            return;
        _needReload = false;
        Clear();
        // Looked up once for the whole event and handed to every card.
        var pack = ShopModel.Instance.GetSideStoriesPackShopItem(group.GetAllEventStories());
        OnLocalizeEventHandler();
        _shade.Color = Theme.Of(group.Universe?.MachineName).Background;
        _imageLoader.Active = true;
        _mainImage.Expect(group.GetAsyncVerticalListThumbnailSprite, sprite =>
        {
            // The loading mark goes away even if no sprite came; only the room light needs one.
            _imageLoader.Active = false;
            _mainImage.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
            if (sprite != null)
                AIOAbstractPage.LightRoom(this, sprite);
        });
        foreach (var story in group.GetAllEventStories())
        {
            // Lit only for the first card of the first event. IsFirst must therefore be set before
            // this routine creates its first card.
            var made = AIOGraphSideStoryItem.Card(isLit: IsFirst && _displayedItems.Count == 0);
            _storiesPanel.Children.Add(made);
            var item = made.Get<AIOGraphSideStoryItem>()!;
            item.SetStory(story, pack);
            _displayedItems.Add(item);
            // Spreads the creation over several frames, so that a long list doesn't hold up a
            // single one.
            await Wait.Frame;
        }
        await Wait.Frame;
    }
}
