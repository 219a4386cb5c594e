using Corvelle.Engine;

namespace Corvelle;

/// <summary>The colour around the stage: the dark colour of the universe, or black while the stage is black.</summary>
internal sealed class StageNight
{
    private float _blackness;

    /// <summary>Length of the fade at the edge of the background. It is short beside a narrow strip, which may only result from rounding.</summary>
    /// <param name="strip">Width of the strip beside the stage. All values are in canvas units.</param>
    public static float FadeBeside(float strip, float most) => Math.Min(most, 3 * strip);

    /// <summary>The colour for this frame; call it once per frame. The change between the two colours is animated.</summary>
    public Color Next()
    {
        bool isBlack = Services.Find<BackgroundsController>()?.Light == null;
        _blackness = Math.Clamp(_blackness + (isBlack ? 1 : -1) * Host.FrameLength / Theme.ArriveTime, 0, 1);
        return Color.Lerp(Theme.Palette.Background, Color.Black, _blackness);
    }
}
