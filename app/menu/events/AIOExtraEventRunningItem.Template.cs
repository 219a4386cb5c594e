/*
 * Builds the object tree of an event in the list: a picture with a shade and two texts on it, and
 * below it a wrapping panel for the stories. Build also sets _imageLoader and _storiesPanel, which
 * the other half of the class fills and switches.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOExtraEventRunningItem
{
    private const float PictureHeight = 368;

    private readonly Shade _shade = new();
    private readonly CropToFit _crop;

    public static SceneObject Template() => new AIOExtraEventRunningItem { _deactivateObjectByDefaultOnHide = false }.Build();

    /// <summary>
    /// The crop needs _mainImage, which a field initializer may not refer to; by the time the
    /// constructor body runs, that field is set.
    /// </summary>
    private AIOExtraEventRunningItem() => _crop = new(_mainImage);

    /// <summary>In portrait the left part of the picture is kept, so that its subject is right of the text.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        // In portrait the shade reaches 70% beyond the right edge, so its gradient is stretched
        // and more of the picture is darkened.
        _shade.Rect.AnchorMax = new(SafeArea.IsLandscape ? 1 : 1.7f, 1);
        _crop.Side = SafeArea.IsLandscape ? 0.5f : 0;
    }

    private SceneObject Build()
    {
        var words = Theme.Column("Words", Theme.CardGap, Theme.Text(_extraEventTitle, "Title"), Theme.Text(_extraEventDigest, "Digest"))
            .Filling(Theme.SectionGap, Theme.SectionGap)
            .Arranged(alignment: new(0, 0.5f));
        var picture = Theme.Framed("Picture", _mainImage, mark: 96).Sized(height: PictureHeight);
        // The icon is found by its name beside the picture, so it must keep that name.
        _imageLoader = _mainImage.Owner.Parent!.Find("Icon")!;
        _mainImage.Owner.Components.Add(_crop);
        picture.Children.AddRange([new SceneObject("Shade") { Components = { _shade } }.Filling(), words]);
        _storiesPanel = new SceneObject("Stories")
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap, LineSpacing = Theme.CardGap }, new Columns(wide: 2, tall: 1) },
        };
        var item = Theme.Column("Event", Theme.CardGap, picture, _storiesPanel);
        return AddFadingTo(item);
    }
}
