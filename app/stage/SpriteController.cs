using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fades, moves and zooms one object of the stage with all its sprites. Each of the three runs at most once at a time.</summary>
internal sealed class SpriteController : VantorComponent
{
    private static readonly CubicBezierCurve _easing = CubicBezierCurve.EaseInOut;

    private StageSprite[] _spriteRenderers = [];
    private Vector2? _default;
    private Vector2 _translationDestination;
    private bool _fadingOut;
    private bool _translating;
    private bool _zooming;

    public bool ActionInProgress => IsFadingIn || _fadingOut || _translating || _zooming;

    public bool IsFadingIn { get; private set; }

    /// <summary>Alpha of the first sprite; -1 if there is none. Setting it changes all sprites.</summary>
    public float Alpha
    {
        get => Reference?.Color.A ?? -1;
        set
        {
            foreach (var renderer in SpriteRenderers)
                renderer.Color = renderer.Color.WithAlpha(value);
        }
    }

    /// <summary>Whether the sprites can be shown without delay. If not, reading this property starts to prepare them in the background.</summary>
    public bool IsPrepared => SpriteRenderers.All(static renderer => renderer.Prepare());

    /// <summary>Corners of the first sprite, in world coordinates.</summary>
    public (Vector2 Min, Vector2 Max) Bounds => Reference?.Bounds ?? default;

    public float ZoomValue => Math.Abs(Rect.Scale.X);

    /// <summary>Order of the first sprite within its layer; -1 if there is none. Setting it changes all sprites.</summary>
    public int SortingOrder
    {
        get => Reference?.Order ?? -1;
        set
        {
            foreach (var renderer in SpriteRenderers)
                renderer.Order = value;
        }
    }

    /// <summary>Cached, so sprites that are added later are ignored.</summary>
    private StageSprite[] SpriteRenderers => _spriteRenderers.Length > 0 ? _spriteRenderers : _spriteRenderers = [.. Owner.GetBelow<StageSprite>()];

    private StageSprite? Reference => SpriteRenderers.FirstOrDefault();

    /// <summary>Makes the phone vibrate, unless the reader has switched that off.</summary>
    public static void Vibrate()
    {
        if (!ConfigSettings.Settings.vibrationSettings)
            return;
        Vibration.Instance.Vibrate();
        Log.Debug("viiiiiibration");
    }

    /// <summary>Sets the colour of all sprites, except those on objects named "off".</summary>
    public void SetSpriteColor(Color color)
    {
        foreach (var renderer in SpriteRenderers)
        {
            if (renderer.Owner.Name != "off")
                renderer.Color = color;
        }
    }

    /// <summary>Always starts transparent, even if the sprites are visible already. If the time is 0, they are shown at once.</summary>
    public void FadeIn(float time)
    {
        if (IsFadingIn)
            return;
        StopRoutine(nameof(FadeOut));
        StartRoutine(nameof(FadeIn), FadeInRoutine(time));
    }

    public void FadeOut(float time)
    {
        if (_fadingOut)
            return;
        StopRoutine(nameof(FadeIn));
        StartRoutine(nameof(FadeOut), FadeOutRoutine(time));
    }

    public Coroutine FadeFromTo(Color color, float begin, float end, float duration) =>
        Glide(duration, part => SetSpriteColor(color.WithAlpha(begin + (end - begin) * part)));

    /// <summary>Jumps to the end of a running fade.</summary>
    public void EndEffectNOW()
    {
        var (wasFadingIn, wasFadingOut) = (IsFadingIn, _fadingOut);
        StopRoutine(nameof(FadeIn));
        StopRoutine(nameof(FadeOut));
        if ((wasFadingIn || wasFadingOut) && Reference is { } reference)
            SetSpriteColor(reference.Color.WithAlpha(wasFadingOut ? 0 : 1));
    }

    /// <summary>Stops all animations. Fades and movements jump to their end; a zoom stops where it is.</summary>
    public void StopAllRoutinesRunning()
    {
        if (_translating)
            Rect.LocalPosition = _translationDestination;
        EndEffectNOW();
        StopRoutine(nameof(Translation));
        StopRoutine(nameof(Zoom));
    }

    public void SaveDefaultXY() => _default ??= Rect.LocalPosition;

    public async Coroutine Reset()
    {
        EndEffectNOW();
        SaveDefaultXY();
        Rect.LocalPosition = _default!.Value;
        await Wait.Frame;
    }

    /// <summary>Places the object in its slot, at once or with the movement that the line defines.</summary>
    public void StartTranslation(in SceneryParameters slot)
    {
        var (movement, here) = (slot.Movement, Rect.LocalPosition);
        var place = movement.PlaceFor(here, slot.Slot);
        if (movement.Seconds is not { } seconds)
        {
            if (_translating && _translationDestination == place)
                return;                          // the movement of the previous line ends there
            StopRoutine(nameof(Translation));
            Rect.LocalPosition = place;
            return;
        }
        (var from, _translationDestination) = movement.EndsFor(here, place);
        _default = place;
        StartRoutine(nameof(Translation), Translation(from, _translationDestination, seconds));
    }

    /// <param name="value">The scale to reach; a negative x mirrors.</param>
    public void Zoom(Vector2 value, float time)
    {
        if (!_zooming)
            StartRoutine(nameof(Zoom), ZoomRoutine(value, time));
    }

    /// <summary>Calls back in each frame with the eased progress from 0 to 1. Does nothing if the duration is 0: callers set the final value.</summary>
    private static async Coroutine Glide(float duration, Action<float> step)
    {
        if (duration > 0)
            await Tween.Value(0, 1, duration, time => step(Math.Clamp(_easing.GetPoint(time).Y, 0, 1)), Ease.Linear);
    }

    private async Coroutine FadeInRoutine(float time)
    {
        if (Reference is not { } reference)
            return;
        IsFadingIn = true;
        try
        {
            var color = reference.Color;
            await FadeFromTo(color, 0, 1, time);
            SetSpriteColor(color.WithAlpha(1));
        }
        finally
        {
            IsFadingIn = false;
        }
    }

    private async Coroutine FadeOutRoutine(float time)
    {
        if (Reference is not { } reference)
            return;
        _fadingOut = true;
        try
        {
            var color = reference.Color;
            await FadeFromTo(color, color.A, 0, time);
            SetSpriteColor(color.WithAlpha(0));
        }
        finally
        {
            _fadingOut = false;
        }
    }

    private async Coroutine Translation(Vector2 from, Vector2 to, float time)
    {
        _translating = true;
        try
        {
            Rect.LocalPosition = from;
            await (time > 0 ? Wait.For(Glide(time, part => Rect.LocalPosition = Vector2.Lerp(from, to, part))) : Wait.Frame);
            Rect.LocalPosition = to;
        }
        finally
        {
            _translating = false;
        }
    }

    private async Coroutine ZoomRoutine(Vector2 value, float time)
    {
        _zooming = true;
        try
        {
            var start = Rect.Scale;
            await Glide(time, part => Rect.Scale = Vector2.Lerp(start, value, part));
            Rect.Scale = value;
        }
        finally
        {
            _zooming = false;
        }
    }
}
