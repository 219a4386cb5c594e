using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives a camera of its own choice a fixed size. The reading scene's has another one and goes without.</summary>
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
