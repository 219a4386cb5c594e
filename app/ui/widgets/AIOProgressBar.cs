using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A bar that fills from the left. Any progress above 0 fills at least a tenth of it, so that it can be seen.</summary>
internal sealed class AIOProgressBar : VantorUI
{
    private const float Least = 0.1f, AtItsEnd = 0.999f;

    internal required ScreenRect _progressBarTransform;
    private Vector2 _bakeSizeDelta;

    private ProgressBar Line => _progressBarTransform.Owner.Get<ProgressBar>()!;

    /// <summary>Colour of the bar, from the universe of the story whose progress it shows.</summary>
    public Color Light { set => Line.Color = value; }

    public static SceneObject Template(float height = 6)
    {
        var fill = new SceneObject("Fill") { Components = { new ProgressBar { Track = Color.Clear } } }.Filling();
        var track = Theme.Background(height / 2, Color.White.WithAlpha(0.2f));
        track.CatchesPointer = false;
        return new SceneObject(nameof(AIOProgressBar)) { Components = { track, new AIOProgressBar { _progressBarTransform = fill.Rect } }, Children = { fill } }
            .Sized(height: height);
    }

    public void SetProgress(float value)
    {
        if (value is > 0 and < Least)
            value = Least;
        _progressBarTransform.AnchorMax = _progressBarTransform.AnchorMax with { X = Math.Clamp(value, 0, 1) };
        _progressBarTransform.SizeDelta = _bakeSizeDelta;
        Line.Enabled = value > 0;
        Line.Value = value < 1 ? AtItsEnd : 1;   // less than 1 has a bright point at the end
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _bakeSizeDelta = _progressBarTransform.SizeDelta;
    }
}
