using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A bar that fills from the left. Whatever has begun is seen to have begun.</summary>
internal sealed class AIOProgressBar : VantorUI
{
    private const float Least = 0.1f;

    internal required ScreenRect _progressBarTransform;
    private Vector2 _bakeSizeDelta;

    public static SceneObject Template(float height = 10)
    {
        var ground = Look.Ground(height / 2, Look.Saltlight.Accent);
        var fill = new SceneObject("Fill") { Components = { ground } }.Filling();
        return new SceneObject(nameof(AIOProgressBar))
        {
            Components = { Look.Ground(height / 2, Color.White.WithAlpha(0.2f)), new AIOProgressBar { _progressBarTransform = fill.Rect } },
            Children = { fill },
        }.Sized(height: height);
    }

    public void SetProgress(float value)
    {
        if (value is > 0 and < Least)
            value = Least;
        _progressBarTransform.AnchorMax = _progressBarTransform.AnchorMax with { X = Math.Clamp(value, 0, 1) };
        _progressBarTransform.SizeDelta = _bakeSizeDelta;
        _progressBarTransform.Owner.Get<Picture>()!.Enabled = value > 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _bakeSizeDelta = _progressBarTransform.SizeDelta;
    }
}
