using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture that can be pressed: it comes nearer and its light grows.</summary>
internal sealed class CardFace(Button button) : ControlFace(button)
{
    private (float Rise, float Light, float Dark) _now;

    public required SceneObject Face { get; init; }

    public required CardGlow Light { get; init; }

    /// <summary>Lies over the picture.</summary>
    public required Picture Dark { get; init; }

    /// <summary>It can be pressed, but only says why it can't be had yet.</summary>
    public bool IsGrey
    {
        get;
        set
        {
            field = value;
            Refresh(0);
        }
    }

    /// <summary>It fills a frame, would leave a gap there, and has no room for light around it.</summary>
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
