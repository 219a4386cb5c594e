/*
 * Creates a picture card and a text in one layout group, then changes its direction and the order
 * of the two whenever the orientation changes.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture and its text: side by side, or below each other in portrait.</summary>
internal sealed class Spread : VantorComponent
{
    private const float Height = 480;

    private bool _isLeft;
    private SceneObject _picture = null!;

    /// <param name="isLeft">Whether the picture is left of the text in landscape.</param>
    public static SceneObject Template(Picture picture, Label words, bool isLeft)
    {
        var card = Theme.Framed("Picture", picture).Sized(height: Height);
        picture.Owner.Components.Add(new CropToFit(picture));
        // Both halves have a preferred width of 0, so neither the picture nor the length of the
        // text decides how the row is divided.
        card.Get<LayoutElement>()!.PreferredWidth = 0;
        var text = Theme.Text(words, "Words").With(new LayoutElement { PreferredWidth = 0 });
        var spread = new SceneObject("Spread")
        {
            Components =
            {
                new LayoutGroup { Spacing = Theme.SectionGap, Widths = ChildSize.Fit, Alignment = new(0, 0.5f) },
                new Spread { _isLeft = isLeft, _picture = card },
            },
        };
        spread.Children.AddRange(isLeft ? [card, text] : [text, card]);
        return spread;
    }

    /// <summary>
    /// Applies the current orientation at the start, as the template always begins with the
    /// landscape order.
    /// </summary>
    protected override void OnCreate() => OnAccessibilityChangeEventHandler();

    protected override void OnAccessibilityChangeEventHandler()
    {
        bool isWide = SafeArea.IsLandscape;
        Owner.Arranged(flow: isWide ? Flow.Row : Flow.Column, spacing: isWide ? Theme.SectionGap : Theme.CardGap);
        // Index 1 puts the picture after the text, only in landscape and if it isn't left. In
        // portrait it is 0, so the picture is above the text for both values of isLeft.
        Owner.Children.Move(_picture, isWide && !_isLeft ? 1 : 0);
    }
}
