/*
 * Fills a scrolling page with the pictures and translated words that introduce a universe.
 * SetUniverse stores the universe, scrolls to the start and, through UpdateUI and UpdateLayout,
 * requests the pictures and writes the words. All the words come from one translation, which
 * OnLocalizeEventHandler splits into four parts: three texts and an ending. A change of language
 * runs only that handler, so the pictures are not requested again.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Introduces the world of a universe: three pictures with a short text each, and a question at the end.</summary>
internal sealed class AIOUniverseOverviewPage : UI_SelectionWindow
{
    /// <summary>
    /// Three texts and the ending; OnLocalizeEventHandler reads exactly the indexes 0 to 3.
    /// </summary>
    private const int Parts = 4;

    internal readonly Picture _jewelTitle1 = Art();
    internal readonly Picture _image1 = Art();
    internal readonly Picture _image2 = Art();
    internal readonly Picture _image3 = Art();
    internal readonly Label _text1 = Words();
    internal readonly Label _text2 = Words();
    internal readonly Label _text3 = Words();
    internal readonly Label _endingTitle = new() { Style = Theme.PageTitle with { Alignment = Theme.Centered } };
    internal readonly Label _endingDesc = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor, Alignment = Theme.Centered } };
    internal readonly Picture _jewelTitle2 = Art();
    internal AIOVerticalScrollRect _scrollRect = null!;

    private Universe? _universe;

    public static SceneObject Template() => new AIOUniverseOverviewPage { _deactivateObjectByDefaultOnHide = false }.Build();

    public override void Show()
    {
        AIOUniverseOverview.Instance?.TriggerSubPageChanged(this);
        base.Show();
    }

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        ResetScrollViewPosition();
        UpdateUI();
    }

    public void ResetScrollViewPosition() => _scrollRect.verticalNormalizedPosition = 1;

    public void UpdateUI()
    {
        if (_universe != null)
            UpdateLayout(_universe);
    }

    public void UpdateLayout(Universe universe)
    {
        OnLocalizeEventHandler();
        ShowJewel(_jewelTitle1, universe);
        _image1.Expect(show => universe.GetAsyncOverviewSprite(1, show));
        _image2.Expect(show => universe.GetAsyncOverviewSprite(2, show));
        _image3.Expect(show => universe.GetAsyncOverviewSprite(3, show));
        ShowJewel(_jewelTitle2, universe);
    }

    /// <summary>Replaces the first "*" within a text by an icon in the universe's colour, and indents the text after it.</summary>
    public string GetFormattedText(string input)
    {
        string text = input.Trim();
        int mark = text.IndexOf('*');
        // Covers two cases: -1 when there is no "*", and 0 when the text starts with one. Both
        // return the trimmed text unchanged, so a leading "*" stays visible.
        if (mark <= 0)
            return text;
        string before = text[..mark], after = text[(mark + 1)..];
        // Takes the colour from _universe, so SetUniverse must have been called before a text with
        // a mark is formatted.
        string sign = $"<sprite index=0 color={_universe!.TextColor.ToHex(true)}><indent=70>";
        // Drops one white space after the mark, since the indent already sets the distance. "Sea*
        // Salt" has its mark at 3 and becomes "Sea", the icon and "Salt"; a mark at the very end
        // leaves nothing after the icon.
        return $"{before}{sign}{(after is [var next, ..] && char.IsWhiteSpace(next) ? after[1..] : after)}";
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe == null)
            return;
        // The markup is left raw here, because the split and the searches for "*" and ">" work on
        // the raw text. Each part is formatted on its own afterwards.
        string text = i18n.GetInstance().getTranslation($"{_universe.MachineName.ToUpperInvariant()}_OVERVIEW", autoFormatMarkup: false);
        // Adding four empty strings makes the indexes 0 to 3 valid for any translation: two parts
        // give six entries, and no result from the split gives four.
        string[] parts = [.. text.CorvelleSplit() ?? [], .. Enumerable.Repeat("", Parts)];      // missing parts are empty
        _text1.Text = parts[0].FormatContentMarkup().Trim();
        _text2.Text = GetFormattedText(parts[1]).FormatContentMarkup();
        _text3.Text = GetFormattedText(parts[2]).FormatContentMarkup();
        // The heading reaches up to and including the last ">". If that is at index 11, the title
        // gets the first 12 characters and the description the rest. Without a ">" the search
        // gives -1, the heading is 0 long, and the whole part becomes the description.
        int heading = parts[3].LastIndexOf('>') + 1;
        _endingTitle.Text = parts[3][..heading].FormatContentMarkup().Trim();
        _endingDesc.Text = parts[3][heading..].FormatContentMarkup().Trim();
    }

    private static Label Words() => new() { Style = Theme.Body with { Size = 38, LineSpacing = 56 } };

    private static Picture Art() => new() { CatchesPointer = false };

    private static SceneObject Jewel(Picture jewel)
    {
        var place = new SceneObject("Jewel") { Components = { jewel } };
        place.Rect.SizeDelta = new(Theme.Margin);
        return new SceneObject("Line") { Children = { place } }.Sized(height: Theme.Margin);
    }

    private static void ShowJewel(Picture jewel, Universe universe)
    {
        jewel.Color = Color.White;
        // Without assets no jewel is requested, and the picture keeps what it had.
        universe.Assets?.SetAsyncSpriteJewelChoice(jewel, null);
    }

    private SceneObject Build()
    {
        // The order here is the reading order: each picture stands beside the text with the same
        // number, on alternating sides, and the second jewel separates them from the ending.
        var content = Theme.Column("Content", Theme.SectionGap,
            Jewel(_jewelTitle1),
            Spread.Template(_image1, _text1, isLeft: true),
            Spread.Template(_image2, _text2, isLeft: false),
            Spread.Template(_image3, _text3, isLeft: true),
            Jewel(_jewelTitle2), Theme.Column("Ending", Theme.TinyGap, Theme.Text(_endingTitle, "Title"), Theme.Text(_endingDesc, "Text")))
                .With(new PageMargins { IsUnderTabs = true });
        var list = AIOVerticalScrollRect.Template("List", content);
        _scrollRect = list.Get<AIOVerticalScrollRect>()!;
        return new SceneObject("World") { Components = { new Canvas { Enabled = false }, new HitTester(), this }, Children = { list } }.Filling();
    }
}
