using Corvelle.Engine;

namespace Corvelle;

/// <summary>The look of a picture card that can be pressed: under the pointer it moves up and its glow gets brighter.</summary>
internal sealed class CardFace(Button button) : ControlFace(button)
{
    private (float Rise, float Light, float Dark) _now;

    public required SceneObject Face { get; init; }

    public required CardGlow Light { get; init; }

    /// <summary>Lies over the picture and darkens it while the card is pressed or disabled.</summary>
    public required Picture Dark { get; init; }

    /// <summary>Shows the card in grey although it can be pressed: the press only explains why its content isn't available yet.</summary>
    public bool IsGrey
    {
        get;
        set
        {
            field = value;
            Refresh(0);
        }
    }

    /// <summary>For a card that fills a frame: it doesn't move, which would leave a gap, and has no glow, for which there is no room.</summary>
    public bool StaysInPlace
    {
        get;
        set
        {
            field = value;
            Ring?.IsInside = value;
            Light.Enabled = !value;
        }
    }

    protected override Action<float> Change()
    {
        foreach (var picture in Face.GetBelow<Picture>(inactive: true))
            picture.IsGrey = IsOff || IsGrey;
        var from = _now;
        var to = State switch
        {
            ControlState.Pointer => (Rise: 12f, Light: 1f, Dark: 0f),
            ControlState.Pressed => (-4, 0.3f, 0.14f),
            ControlState.Disabled => (0, 0.1f, 0.6f),
            _ => (0, CardGlow.AtRest, 0),
        };
        if (IsGrey)
            to.Light *= 0.2f;
        if (StaysInPlace)
            to.Rise = 0;
        return time => Show((float.Lerp(from.Rise, to.Rise, time), float.Lerp(from.Light, to.Light, time), float.Lerp(from.Dark, to.Dark, time)));
    }

    private void Show((float Rise, float Light, float Dark) look)
    {
        _now = look;
        Face.Rect.AnchoredPosition = new(0, look.Rise);
        Light.Color = Light.Color.WithAlpha(look.Light);
        Dark.Color = Color.Black.WithAlpha(look.Dark);
    }
}
