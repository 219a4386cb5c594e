using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Moves and zooms the camera within a second. To start, set the target and one of the flags; the movement begins in the next frame.</summary>
internal sealed class CameraFX : Component
{
    private const float Time = 1;

    /// <summary>Half the height that the camera shall see.</summary>
    public float orthographicSize { get; set; } = 10;

    public Vector2 TranslateFinish { get; set; }

    public bool MustZoom { get; set; }

    public bool MustTranslate { get; set; }

    public bool MustBoth { get; set; }

    public CameraShake? CS { get; private set; }

    /// <summary>Null before its first frame.</summary>
    public static CameraFX? GetInstance() => Services.Find<CameraFX>();

    public void AnimateCameraZoom(float size) => Camera.Main?.HalfHeight = size;

    public void AnimateCameraTranslate(Vector2 position) => Camera.Main?.Rect.WorldPosition = position;

    protected override void OnFirstFrame() => Services.Set(this);

    protected override void OnFrame()
    {
        if (Camera.Main is { } camera && (MustZoom || MustTranslate || MustBoth))
        {
            SwitchOffShake();
            bool zooms = MustZoom || MustBoth;
            if (zooms && orthographicSize <= 0)
                Log.Warning($"A camera can't see {orthographicSize} units; it stays as it is.");
            else if (zooms)
                StartRoutine(nameof(AnimateCameraZoom), Tween.Value(camera.HalfHeight, orthographicSize, Time, AnimateCameraZoom, Ease.CubicInOut));
            if (MustTranslate || MustBoth)
                StartRoutine(nameof(AnimateCameraTranslate),
                    Tween.Value(camera.Rect.WorldPosition, TranslateFinish, Time, AnimateCameraTranslate, Ease.CubicInOut));
        }
        MustZoom = MustTranslate = MustBoth = false;
    }

    /// <summary>Disables the component. <see cref="CameraShake.Shake"/> still works when it is called.</summary>
    private void SwitchOffShake()
    {
        CS = Owner.Get<CameraShake>();
        CS?.Enabled = false;
    }
}
