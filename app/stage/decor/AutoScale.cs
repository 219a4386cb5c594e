using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the zoom of a camera to a fixed value. The camera of the reading scene doesn't use this.</summary>
internal sealed class AutoScale : VantorComponent
{
    private const float Step = 0.5f;

    internal float defaultRatio = 10;
    internal float parallaxRatio = 0.9f;

    public void scaleMore() => Scale(Step);

    public void scaleLess() => Scale(-Step);

    protected override void OnCreate() => Owner.Get<Camera>()?.HalfHeight = defaultRatio * parallaxRatio;

    private void Scale(float by)
    {
        if (Owner.Get<Camera>() is not { } camera)
            return;
        camera.HalfHeight += by;
        Log.Debug($"SCREEN orthographicSize {camera.HalfHeight}");
    }
}
