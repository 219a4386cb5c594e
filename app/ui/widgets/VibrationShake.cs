using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a phone lets the hand feel, a window shows: its picture trembles for a moment.</summary>
internal sealed class VibrationShake : Component
{
    private const float Seconds = 0.2f, Width = 8;

    private Vector2 _shift;

    protected override void OnCreate() => Vibration.Instance.Felt += Shake;

    protected override void OnDestroy() => Vibration.Instance.Felt -= Shake;

    protected override void OnDeactivate() => Move(Vector2.Zero);

    private void Shake()
    {
        if (MyPrefs.GetInt(VantorPrefs.DEVICE_VIBRATION_MUTE) != 1)
            StartRoutine(nameof(Shake), Tween.Value(0, 1, Seconds, time => Move(new(MathF.Sin(time * 8 * MathF.PI) * Width * (1 - time), 0)), Ease.Linear));
    }

    private void Move(Vector2 shift)
    {
        Rect.AnchoredPosition += shift - _shift;
        _shift = shift;
    }
}
