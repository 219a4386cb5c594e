using Corvelle.Engine;

namespace Corvelle;

/// <summary>What kind of world it is: three pictures with a few words each, and a question at the end.</summary>
internal sealed class AIOUniverseOverviewPage : UI_SelectionWindow
{
    private const int Parts = 4;

    internal AIOVerticalScrollRect? _scrollRect;
    internal Picture? _jewelTitle1;
    internal Picture? _image1;
    internal Picture? _image2;
    internal Picture? _image3;
    internal Label? _text1;
    internal Label? _text2;
    internal Label? _text3;
    internal Label? _endingTitle;
    internal Label? _endingDesc;
    internal Picture? _jewelTitle2;

    private Universe? _universe;

    public static SceneObject Template()
    {
        static Label Words() => new() { Style = Look.Body with { Size = 38, LineSpacing = 56 } };
        static Picture Art() => new() { CatchesPointer = false };
        var page = new AIOUniverseOverviewPage
        {
            _image1 = Art(),
            _image2 = Art(),
            _image3 = Art(),
            _jewelTitle1 = Art(),
            _jewelTitle2 = Art(),
            _text1 = Words(),
            _text2 = Words(),
            _text3 = Words(),
            _endingTitle = new Label { Style = Look.PageTitle with { Alignment = Look.Centered } },
            _endingDesc = new Label { Style = Look.Body with { Color = Look.Soft, Alignment = Look.Centered } },
            _deactivateObjectByDefaultOnHide = false,
        };
        var content = Look.Column("Content", Look.Sections,
            Jewel(page._jewelTitle1), Spread.Template(page._image1, page._text1, isLeft: true), Spread.Template(page._image2, page._text2, isLeft: false), Spread.Template(page._image3, page._text3, isLeft: true),
            Jewel(page._jewelTitle2), Look.Column("Ending", Look.Hair, Look.Words(page._endingTitle, "Title"), Look.Words(page._endingDesc, "Text")));
        content.Components.Add(new PageMargins { IsBelowHeader = true });
        var list = AIOVerticalScrollRect.Template("List", content);
        page._scrollRect = list.Get<AIOVerticalScrollRect>();
        return new SceneObject("World") { Components = { new Canvas { Enabled = false }, new HitTester(), page }, Children = { list } }.Filling();
    }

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

    public void ResetScrollViewPosition() => _scrollRect?.verticalNormalizedPosition = 1;

    public void UpdateUI()
    {
        if (_universe == null)
            return;
        UpdateLayout(_universe);
        TriggerProcessScripts();
    }

    public void UpdateLayout(Universe universe)
    {
        OnLocalizeEventHandler();
        ShowJewel(_jewelTitle1, universe);
        Picture?[] images = [_image1, _image2, _image3];
        for (int i = 0; i < images.Length; i++)
        {
            if (images[i] is not { } image)
                continue;
            image.Sprite = null;
            image.Color = Color.White.WithAlpha(0);
            universe.GetAsyncOverviewSprite(i + 1, sprite =>
            {
                if (Alive(image) && universe == _universe)
                    image.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
            });
        }
        ShowJewel(_jewelTitle2, universe);
    }

    /// <summary>Turns the first "*" within a text into a sign in the universe's colour, with what follows it set in.</summary>
    public string GetFormattedText(string input)
    {
        string text = input.Trim();
        int mark = text.IndexOf('*');
        if (mark <= 0)
            return text;
        string before = text[..mark], after = text[(mark + 1)..];
        string sign = $"<sprite index=0 color={_universe!.TextColor.ToHex(true)}><indent=70>";
        return $"{before}{sign}{(after is [var next, ..] && char.IsWhiteSpace(next) ? after[1..] : after)}";
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnDestroy()
    {
        UnregisterOnLocalizeEvent();
        base.OnDestroy();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe == null)
            return;
        string text = i18n.GetInstance().getTranslation($"{_universe.MachineName.ToUpperInvariant()}_OVERVIEW", autoFormatMarkup: false);
        if (text.CorvelleSplit() is not { Length: >= Parts } parts)
            return;
        _text1?.Text = parts[0].FormatContentMarkup().Trim();
        _text2?.Text = GetFormattedText(parts[1]).FormatContentMarkup();
        _text3?.Text = GetFormattedText(parts[2]).FormatContentMarkup();
        int heading = parts[3].LastIndexOf('>');
        if (heading <= 0 || _endingTitle == null || _endingDesc == null)
            return;
        _endingTitle.Text = parts[3][..(heading + 1)].FormatContentMarkup().Trim();
        _endingDesc.Text = parts[3][(heading + 1)..].FormatContentMarkup().Trim();
    }

    private static void ShowJewel(Picture? jewel, Universe universe)
    {
        jewel?.Color = Color.White;
        universe.Assets?.SetAsyncSpriteJewelChoice(jewel, null);
    }

    private static SceneObject Jewel(Picture jewel)
    {
        var place = new SceneObject("Jewel") { Components = { jewel } };
        place.Rect.SizeDelta = new(Look.Margin);
        return new SceneObject("Line") { Children = { place } }.Sized(height: Look.Margin);
    }
}
