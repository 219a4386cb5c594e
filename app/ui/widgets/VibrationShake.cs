using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Replaces the vibration of a phone: shakes the interface and the stage for a moment.</summary>
internal sealed class VibrationShake : Component
{
    private const float Seconds = 0.2f, Swings = 4, Width = 8;

    private float _shift;
    private Camera? _camera;

    protected override void OnCreate()
    {
        Vibration.Instance.Felt += Shake;
        WhenDestroyed(() => Vibration.Instance.Felt -= Shake);
    }

    protected override void OnDeactivate() => Move(0);

    private void Shake()
    {
        if (MyPrefs.GetInt(VantorPrefs.DEVICE_VIBRATION_MUTE) == 1)
            return;
        Move(0);
        _camera = Camera.Main;
        StartRoutine(nameof(Shake), Tween.Value(0, 1, Seconds, time => Move(MathF.Sin(time * Swings * MathF.Tau) * Width * (1 - time)), Ease.Linear));
    }

    /// <param name="shift">Canvas units from the normal position. Only the change is applied, because other components may move these objects, too.</param>
    private void Move(float shift)
    {
        float by = shift - _shift;
        _shift = shift;
        Rect.AnchoredPosition += new Vector2(by, 0);
        if (Alive(_camera))
            _camera.Rect.AnchoredPosition -= new Vector2(by * 2 * _camera.HalfHeight / Rect.Height, 0);
    }
}
