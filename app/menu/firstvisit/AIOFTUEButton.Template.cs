/*
 * Builds the objects of an answer card, sizes them for the screen, and lifts the card under the
 * pointer. Build puts the layers into _face, which fills the clickable owner, so Rise can move the
 * visible card while the area that receives the pointer stays in place. Arrange sets the size of
 * the owner, and the layers that fill it follow.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOFTUEButton
{
    /// <summary>The height by which a figure can extend above its card.</summary>
    public const float RoomAbove = 80;

    private const float Near = 12, QuestionHeight = 440;

    /// <summary>
    /// In landscape the first limits the card's height and also gives the figure its size. In
    /// portrait the second gives the greatest width and the fixed height.
    /// </summary>
    private static readonly Vector2 _wide = new(656, 800), _tall = new(1130, 520);

    private readonly CardGlow _light = new() { Color = Color.Black.WithAlpha(CardGlow.AtRest) };
    private readonly Shade _shade = new() { From = FillSide.Bottom };
    private readonly SceneObject _face = new("Face");
    private readonly SceneObject _figure = new("Figure");

    public static SceneObject Template() => new AIOFTUEButton().Build();

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        Rise(Near, 1);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        Rise(0, CardGlow.AtRest);
    }

    private void Rise(float height, float light)
    {
        // Starting from the current values avoids a jump when the pointer leaves early: a card
        // that has risen by 6 sinks from 6, not from 12.
        var (from, lightBefore) = (_face.Rect.AnchoredPosition.Y, _light.Color.A);
        Glide.Play(this, nameof(Rise), Theme.PointerTime, way =>
        {
            _face.Rect.AnchoredPosition = new(0, float.Lerp(from, height, way));
            _light.Color = _light.Color.WithAlpha(float.Lerp(lightBefore, light, way));
        });
    }

    /// <summary>
    /// The card must already be below an AIOFTUESubPage, whose size is read here.
    /// </summary>
    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        // Three cards fill the width of the page.
        var page = Owner.GetAbove<AIOFTUESubPage>()!.Rect.Size;
        float line = page.X - 2 * PageMargins.Side;
        // In landscape, three widths and two gaps add up to the line. A page 1080 high gives cards
        // of 1080 - 440 = 640, and from 1240 on they stay at 800.
        if (isWide)
            Owner.Sized((line - 2 * Theme.CardGap) / 3, Math.Min(_wide.Y, page.Y - QuestionHeight));
        else
            Owner.Sized(Math.Min(_tall.X, line), _tall.Y);
        // The figure is in the middle of the card or, in portrait, right of the text.
        _figure.FromPoint(new(isWide ? 0.5f : 1, 1));
    }

    private SceneObject Build()
    {
        var place = Theme.Framed("Place", _backgroundImage).Filling();
        // Found by name beside the picture, so it depends on the "Icon" that Theme.Framed creates.
        _loaderState = _backgroundImage.Owner.Parent!.Find("Icon")!;
        _backgroundImage.Owner.Components.Add(new CropToFit(_backgroundImage));
        _figure.Components.Add(_foregroundImage);
        _figure.Rect.SizeDelta = new(_wide.X, _wide.Y + RoomAbove);
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_titleLabel, "Title"), Theme.Text(_subtitleLabel, "Text"))
            .Filling(Theme.GroupGap, Theme.GroupGap, 0, Theme.GroupGap)
            .Arranged(alignment: new(0));
        var front = new SceneObject("Front")
        {
            Components = { new Mask { Corner = Theme.CardCorner } },
            Children = { new SceneObject("Shade") { Components = { _shade } }.Filling(), words },
        }.Filling();
        _ring = OuterEffect.Ring(Theme.CardCorner);
        _face.Components.Add(_light);
        // The mask around the figure begins RoomAbove higher than the card, so the figure is cut
        // at the sides and the bottom but can extend above the top edge.
        _face.Children.AddRange(
        [
            place, new SceneObject("Before") { Components = { new Mask() }, Children = { _figure } }.Filling(top: -RoomAbove), front,
            new SceneObject("Ring") { Components = { _ring } }.Filling(),
        ]);
        _soundOnClick = InterfaceSounds.Press;
        _onClickAnimation = _onClickHoveredAnimation = new("sinks", Theme.ReleaseTime)
        {
            Position = { { Theme.PressTime, new Vector2(0, -4) }, { Theme.ReleaseTime, Vector2.Zero } },
        };
        // Alpha starts at 0, so a new card stays invisible until the page's ShowItemsRoutine shows
        // it.
        return new SceneObject
        {
            Components = { new HitArea(), new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this },
            Children = { _face.Filling() },
        };
    }
}
