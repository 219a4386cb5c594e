/*
 * Fills a slide show with pages that are themselves sections, made from the "items" list of the
 * section's parameters. Template builds the object tree; later UpdateUI checks the state and calls
 * Fill, which creates the pages, destroys those with nothing to show and lets AddRandomPages
 * choose among the rest. If no page is left, then or later, DoNotDisplay hides the whole section.
 * The parameters must be set before UpdateUI.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A slide show whose pages are other sections, mostly banners: all of them, or a random selection.</summary>
internal sealed class AIOSlideShowSection : AIOAbstractSection
{
    private const float Width = 1352, Height = 544;

    internal AIOSlideShow? _slideShow;
    internal PageSnapper? _horizontalScrollSnap;
    /// <summary>
    /// Keeps the pages that Remove has destroyed, too. A count above zero makes UpdateUI refuse to
    /// fill the section again.
    /// </summary>
    private List<AIOAbstractSection> _slideShowChildrenPages = [];

    public static SceneObject Template()
    {
        var show = AIOSlideShow.Template("Show").Sized(height: Height);
        var slides = show.Get<AIOSlideShow>()!;
        // The texts and the page points are on the left, so the arrows are placed on the right.
        var (previous, next) = (slides._arrows.previousArrow!.Rect, slides._arrows.nextArrow!.Rect);
        (previous.Anchor, previous.AnchoredPosition) = (new(1, 0), new(-152, 68));
        (next.Anchor, next.AnchoredPosition) = (new(1, 0), new(-68, 68));
        slides._pointSelectorParentContent!.Arranged(alignment: new(0, 0.5f), padding: new(Theme.SectionGap, 0, 0, 0))
            .Parent!.Rect.AnchoredPosition = new(0, 34);
        show.Components.Add(new CardGlow { Color = Color.Lerp(Color.Black, Theme.Saltlight.AccentDeep, 0.4f).WithAlpha(CardGlow.AtRest) });
        var section = new AIOSlideShowSection { _slideShow = slides, _horizontalScrollSnap = slides._horizontalScrollSnap };
        return PageMargins.Section("SlideShow", section, Width, show);
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        if (_slideShow == null)
            Log.Error("AIOSlideShow component has not been set");
        else if (_slideShowChildrenPages.Count > 0)
            Log.Error("TEMP : Slideshow already set");
        else if (!_jsonSectionParameters.HasValue)
            Log.Error("There are no JSON Section parameter for AIOSlideShowSection");
        else
        {
            if (_jsonSectionParameters["items"] is { Kind: JsonKind.List } items)
                Fill(_slideShow, items);
            _slideShow.UpdateUI();
        }
    }

    public override void Show()
    {
        base.Show();
        _slideShow.ForceRefreshObject(1);
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        VantorRoutineHost.Start(OnAccessibilityChangedEventHandlerRoutine());
    }

    private void Fill(AIOSlideShow show, Json items)
    {
        // Must happen before the pages are created, as they are made from this list. The new order
        // is also written back to the parameters.
        if (GetBoolJsonValueOrDefault("random", false))
            items = _jsonSectionParameters["items"] = Shuffled(items);
        _slideShowChildrenPages = AIOToolsSections.InstantiateSectionsHierarchy(items, show.Content);
        int count = _slideShowChildrenPages.Count;
        // A preview build ignores "max_items_count" and keeps all displayable pages.
        int most = ConfigSettings.Settings.PreviewBuild ? count
            : _jsonSectionParameters["max_items_count"] is { HasValue: true } limit ? limit.AsInteger()
            : count;
        foreach (var page in _slideShowChildrenPages.Where(static page => !page.IsDisplayable))
            Remove(page);
        int kept = AddRandomPages(show, [.. _slideShowChildrenPages.Where(static page => page.IsDisplayable)], most);
        show.Emptied += DoNotDisplay;            // a page is removed later if its picture can't be loaded
        if (kept == 0)
            DoNotDisplay();
    }

    /// <summary>
    /// IsDisplayable becomes false as well, so AIOLibrary skips the section when it shows or hides
    /// its list.
    /// </summary>
    private void DoNotDisplay() => _isDisplayable = Owner.Active = false;

    /// <summary>Adds a random selection of the pages to the slide show, in their original order.</summary>
    /// <returns>The number of pages that were added.</returns>
    private static int AddRandomPages(AIOSlideShow show, List<AIOAbstractSection> pages, int most)
    {
        // The excess is the number of pages still to be removed. While it is above zero, chance
        // decides only if more pages are still to be kept than removed; otherwise the page goes.
        // With 5 pages and most = 3, the excess is 2, so chance decides on the first (3 - 0 - 2 =
        // 1). If that is kept, the second is removed (3 - 1 - 2 = 0). Once the excess is 0, the
        // remaining pages are all kept.
        int kept = 0, excess = pages.Count - most;
        foreach (var page in pages)
        {
            if (excess < 1 || (most - kept - excess > 0 && Random.Shared.NextDouble() >= 0.5))
            {
                show.AddItem(page, -1);
                kept++;
            }
            else
            {
                Remove(page);
                excess--;
            }
        }
        return kept;
    }

    private static void Remove(AIOAbstractSection page)
    {
        page.Owner.Active = false;
        page.Owner.Destroy();
    }

    private static Json Shuffled(Json items)
    {
        Json[] mixed = [.. items.Items];
        Random.Shared.Shuffle(mixed);
        return Json.List(mixed);
    }

    private async Coroutine OnAccessibilityChangedEventHandlerRoutine()
    {
        // The section may be destroyed during this wait, so it is checked before the pages are
        // arranged.
        await Wait.EndOfFrame;
        if (Alive(this))
            _horizontalScrollSnap?.Arrange();
    }
}
