using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a window shows around the stage: the night of its universe, and black while the stage is.</summary>
internal sealed class StageNight
{
    private float _blackness;

    /// <summary>How far the picture fades beside a strip of night: a narrow one that comes from rounding isn't worth its edge.</summary>
    /// <param name="strip">Its breadth, in canvas units like the rest.</param>
    public static float FadeBeside(float strip, float most) => Math.Min(most, 3 * strip);

    /// <summary>Of this frame: one goes softly over into the other.</summary>
    public Color Next()
    {
        bool isBlack = Services.Find<BackgroundsController>()?.Light == null;
        _blackness = Math.Clamp(_blackness + (isBlack ? 1 : -1) * Host.FrameLength / Theme.ArriveTime, 0, 1);
        return Color.Lerp(Theme.Palette.Background, Color.Black, _blackness);
    }
}
