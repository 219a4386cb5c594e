using Corvelle.Engine;

namespace Corvelle;

/// <summary>The top of a universe's page: a text on a wide picture, which fades into the background behind the text and at its lower edge.</summary>
internal sealed class UniverseHead : VantorComponent
{
    /// <summary>The height of the area for the picture; more than any picture needs.</summary>
    private const float Depth = 1600;

    private readonly SceneObject _art, _textShade, _words, _head;
    private readonly SceneObject? _figure;
    private readonly Dusk _dusk = new();

    /// <param name="picture">1600 × 760 pixels, or in these proportions.</param>
    /// <param name="figure">A character in front of the picture.</param>
    public UniverseHead(Picture picture, Picture? figure, params SceneObject[] words)
    {
        picture.CatchesPointer = false;
        _art = new("Art") { Components = { picture, new AspectFitter { Ratio = 1600f / 760 } } };
        _art.Rect.Pivot = new(0, 1);
        (_art.Rect.AnchorMin, _art.Rect.AnchorMax) = (new(0, 1), new(1, 1));
        _textShade = new SceneObject("Shade") { Components = { new Shade { Deepest = 1 } } }.Filling();
        if (figure != null)
        {
            figure.CatchesPointer = false;
            _figure = new SceneObject("Figure") { Components = { figure } }.FromPoint(new(1), new(720, 768));
        }
        _words = Theme.Column("Words", Theme.SmallGap, words);
        _head = Theme.Column("Head", Theme.SmallGap, _words).With(new LayoutElement());
    }

    public required Places Wide { get; init; }

    public required Places Tall { get; init; }

    /// <summary>A row above the text. It is as wide as the page.</summary>
    public SceneObject Tabs
    {
        init => _head.Children.Insert(0, value.Growing());
    }

    /// <summary>The padding below the text.</summary>
    public float Gap { get; init; }

    /// <summary>The height of the content below that has to be visible without scrolling. With enlarged text this leaves less height for the head.</summary>
    public float View { get; init; }

    /// <summary>The background colour of the universe.</summary>
    public Color Background
    {
        set => _dusk.Color = _textShade.Get<Shade>()!.Color = value;
    }

    /// <summary>Creates the content of a list: this head, and other objects below it.</summary>
    public SceneObject Over(params SceneObject[] rest)
    {
        var behind = new SceneObject("Behind") { Children = { _art, _textShade } };
        if (_figure != null)
            behind.Children.Add(_figure);
        behind.Children.Add(new SceneObject("Dusk") { Components = { _dusk } }.Filling());
        behind.AtEdge(Edge.Top, new(0, Depth));
        return new("Content") { Components = { this }, Children = { behind, Theme.Column("Column", 0, [_head, .. rest]).Filling() } };
    }

    protected override void OnCreate() => OnAccessibilityChangeEventHandler();

    protected override void OnAccessibilityChangeEventHandler()
    {
        var places = SafeArea.IsLandscape ? Wide : Tall;
        _art.Rect.AnchoredPosition = new(places.Picture.Left, -places.Picture.Top);
        _art.Rect.SizeDelta = new(-places.Picture.Left - places.Picture.Right, 0);
        _dusk.Fit(places.Picture.Top, places.Foot);
        _textShade.Active = SafeArea.IsLandscape;
        _textShade.Filling(left: Math.Max(0, places.Picture.Left));
        _figure?.Rect.AnchoredPosition = new(-places.Figure.Right, -places.Figure.Top);
        _words.AtMost(places.WordsWidth);
        _head.Arranged(padding: new(PageMargins.Side, PageMargins.Side, places.WordsTop, Gap));
        _head.Get<LayoutElement>()!.MinHeight = VantorUIRoot.Instance is { } root ? Math.Min(places.Height, root.Rect.Height - View) : places.Height;
    }

    /// <param name="Height">The minimal height; the text may need more.</param>
    /// <param name="Picture">The picture's distances from the edges of the page.</param>
    /// <param name="Foot">Where the picture begins to fade, and where it has disappeared.</param>
    internal readonly record struct Places(
        float Height, float WordsTop, float WordsWidth, (float Left, float Right, float Top) Picture, (float Start, float End) Foot)
    {
        public (float Right, float Top) Figure { get; init; }
    }
}
