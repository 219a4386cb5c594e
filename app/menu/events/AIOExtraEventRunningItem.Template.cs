using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOExtraEventRunningItem
{
    private const float PictureHeight = 368;

    private readonly Shade _shade = new();

    public static SceneObject Template() => new AIOExtraEventRunningItem { _deactivateObjectByDefaultOnHide = false }.Build();

    /// <summary>A tall window shows less of the picture behind the words.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        _shade.Rect.AnchorMax = new(SafeArea.IsLandscape ? 1 : 1.7f, 1);
    }

    private SceneObject Build()
    {
        var words = Look.Column("Words", Look.Between, Look.Words(_extraEventTitle, "Title"), Look.Words(_extraEventDigest, "Digest")).Filling(Look.Sections, Look.Sections)
            .Arranged(alignment: new(0, 0.5f));
        var picture = Look.Framed("Picture", _mainImage, mark: 96).Sized(height: PictureHeight);
        _imageLoader = _mainImage.Owner.Parent!.Find("Icon")!;
        _mainImage.Owner.Components.Add(new CropToFit(_mainImage));
        picture.Children.AddRange([new SceneObject("Shade") { Components = { _shade } }.Filling(), words]);
        _storiesPanel = new SceneObject("Stories")
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Look.Between, LineSpacing = Look.Between }, new Columns(wide: 2, tall: 1) },
        };
        var item = Look.Column("Event", Look.Between, picture, _storiesPanel);
        return AddFadingTo(item);
    }
}
