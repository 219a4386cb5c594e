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

    /// <summary>Of the first sprite; -1 without one.</summary>
    public float Alpha
    {
        get => Reference?.Color.A ?? -1;
        set
        {
            foreach (var renderer in SpriteRenderers)
                renderer.Color = renderer.Color.WithAlpha(value);
        }
    }

    /// <summary>Its sprites can be shown without delay. If not, that is worked at: ask again.</summary>
    public bool IsPrepared => SpriteRenderers.All(static renderer => renderer.Prepare());

    /// <summary>Of the first sprite, in the world.</summary>
    public (Vector2 Min, Vector2 Max) Bounds => Reference?.Bounds ?? default;

    public float ZoomValue => Math.Abs(Rect.Scale.X);

    /// <summary>Of the first sprite; -1 without one.</summary>
    public int SortingOrder
    {
        get => Reference?.Order ?? -1;
        set
        {
            foreach (var renderer in SpriteRenderers)
                renderer.Order = value;
        }
    }

    /// <summary>Looked for once: what is added later isn't seen.</summary>
    private StageSprite[] SpriteRenderers => _spriteRenderers.Length > 0 ? _spriteRenderers : _spriteRenderers = [.. Owner.GetBelow<StageSprite>()];

    private StageSprite? Reference => SpriteRenderers.FirstOrDefault();

    /// <summary>Makes the phone vibrate, if its reader likes that.</summary>
    public static void Vibrate()
    {
        if (!ConfigSettings.Settings.vibrationSettings)
            return;
        Vibration.Instance.Vibrate();
        Log.Debug("viiiiiibration");
    }

    /// <summary>Sprites on objects named "off" keep theirs.</summary>
    public void SetSpriteColor(Color color)
    {
        foreach (var renderer in SpriteRenderers)
        {
            if (renderer.Owner.Name != "off")
                renderer.Color = color;
        }
    }

    /// <summary>Always from transparent, also when all is to be seen already. At once when the time is 0.</summary>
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

    /// <summary>A fade that runs is over now.</summary>
    public void EndEffectNOW()
    {
        var (wasFadingIn, wasFadingOut) = (IsFadingIn, _fadingOut);
        StopRoutine(nameof(FadeIn));
        StopRoutine(nameof(FadeOut));
        if ((wasFadingIn || wasFadingOut) && Reference is { } reference)
            SetSpriteColor(reference.Color.WithAlpha(wasFadingOut ? 0 : 1));
    }

    /// <summary>What moves is at its end now; what zooms stays as it is.</summary>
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

    /// <summary>Puts the object where its slot says, or moves it there.</summary>
    public void StartTranslation(in SceneryParameters slot)
    {
        var (movement, here) = (slot.Movement, Rect.LocalPosition);
        var place = movement.PlaceFor(here, slot.Slot);
        if (movement.Seconds is not { } seconds)
        {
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

    /// <summary>Tells the part of the way, from 0 on, once a frame. Without a duration the end is for the caller.</summary>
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
