/*
 * Shakes an object and the in-game UI while the camera's height shrinks, and lets it grow back
 * from the callback of the object's shake; the first frame must run before, as it sets object,
 * camera and size.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shakes the stage and the text. Meanwhile the camera is zoomed in a little.</summary>
internal sealed class CameraShake : Component
{
    internal SceneObject? camTransform;
    internal Camera? cam;
    internal float _cameraOrthographicSizeFactor = 0.95f;
    internal int _cycleCount = 5;
    internal float _speed = 15;
    internal float _decreaseFactor = 0.7f;
    internal float _intensity = 1;
    internal float _uiIntensity = 10;

    /// <summary>The camera's initial <see cref="Camera.HalfHeight"/>, which is restored after each shake.</summary>
    private float _camSize;

    public void Shake(int _)
    {
        // A zoom-out still running from an earlier shake would set the same height as the new
        // zoom-in.
        StopRoutine(nameof(ZoomOut));
        StartRoutine(nameof(ZoomIn), ZoomIn());
        camTransform?.Shake(_cycleCount, _intensity, _speed, _decreaseFactor, () => StartRoutine(nameof(ZoomOut), ZoomOut()));
        UI_InGameUI.Instance?.Shake(_cycleCount, _uiIntensity, _speed, _decreaseFactor / 2);
    }

    /// <summary>
    /// From 10 to 9.5 at factor 0.95. Starting from the stored size keeps repeated shakes from
    /// adding up.
    /// </summary>
    public Coroutine ZoomIn() => Zoom(_camSize, _camSize * _cameraOrthographicSizeFactor);

    public Coroutine ZoomOut() => Zoom(_camSize * _cameraOrthographicSizeFactor, _camSize);

    protected override void OnFirstFrame()
    {
        // A target set earlier is kept.
        camTransform ??= Owner;
        cam ??= Camera.Main;
        _camSize = cam?.HalfHeight ?? 0;
    }

    private Coroutine Zoom(float from, float to) => Tween.Value(from, to, 0.5f, size => cam?.HalfHeight = size, Ease.Linear);
}
