/*
 * Builds a flame from two particle emitters and two groups of soft lights, and animates them with
 * one coroutine. Template creates the component and places its private emitters and groups in the
 * scene tree, so Burn can steer them through the fields. Burn starts on creation and derives
 * everything from two curves: lit for the leap, and rest for the sinking.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A flame that leaps up, lights the room around it, and burns down to a glow that stays still.</summary>
internal sealed class LampFlame : Component
{
    private const float LeapTime = 1.2f;
    private const float SinksAfter = 2;
    private const float BurnTime = 9;
    private const float Dark = 0.3f;

    /// <summary>
    /// Both groups start at 0, so their lights stay invisible until Burn raises them.
    /// </summary>
    private readonly CanvasGroup _halo = new() { Alpha = 0 };
    private readonly CanvasGroup _glow = new() { Alpha = 0 };

    private readonly Particles _fire = new()
    {
        Lifetime = new(0.5f, 0.9f),
        Speed = new(110, 210),
        Direction = new(86, 94),
        Size = new(52, 84),
        Growth = (1, 0.25f),
        Area = new(22, 8),
        Sway = 4,
        Color = Theme.Fire,
        IsAdditive = true,
    };

    private readonly Particles _sparks = new()
    {
        Lifetime = new(1.4f, 2.6f),
        Speed = new(140, 240),
        Direction = new(84, 96),
        Size = new(7, 13),
        Area = new(20, 40),
        Sway = 10,
        Color = Theme.Saltlight.Accent,
        IsAdditive = true,
    };

    /// <summary>The room, which gets brighter and darker with the flame.</summary>
    internal required CanvasGroup _room;

    /// <param name="room">Gets brighter and darker with the flame.</param>
    public static SceneObject Template(CanvasGroup room)
    {
        var flame = new LampFlame { _room = room };
        return new SceneObject("Flame")
        {
            Components = { flame, flame._fire, flame._sparks },
            Children =
            {
                new SceneObject("Halo")
                {
                    Components = { flame._halo },
                    Children = { Light(1900, 1900, Theme.Flame.WithAlpha(0.42f)), Light(620, 760, Theme.Flame.WithAlpha(0.5f)) },
                },
                new SceneObject("Glow") { Components = { flame._glow }, Children = { Light(150, 290, Theme.Flame), Light(78, 190, Theme.FlameHeart) } },
            },
        };
    }

    protected override void OnCreate() => StartRoutine(Burn());

    private static SceneObject Light(float width, float height, Color color)
    {
        var light = new SceneObject("Light")
        {
            Components = { new Picture { Sprite = SoftShapes.Glow, Color = color, IsAdditive = true, CatchesPointer = false } },
        };
        light.Rect.SizeDelta = new(width, height);
        light.Rect.AnchoredPosition = new(0, 50);
        return light;
    }

    private async Coroutine Burn()
    {
        // Adds up frame lengths, so the burn lasts about 9 seconds at any frame rate.
        for (float time = 0; time < BurnTime; time += Host.FrameLength)
        {
            // The argument for rest is (time - 2) / 6: 0 at 2 seconds, 0.5 at 5 and 1 at 8, a
            // second before the loop ends. Both arguments leave the range 0 to 1 (that for lit
            // nears 7.5), so the curves rely on Ease to bound them.
            float lit = Theme.Ease(time / LeapTime), rest = Theme.Ease((time - SinksAfter) / (BurnTime - SinksAfter - 1));
            // Two waves of different speed make the flicker look irregular; together they stay
            // within 0.1 either way.
            float flicker = 0.06f * MathF.Sin(time * 13) + 0.04f * MathF.Sin(time * 29);
            // The room follows lit alone, up from 0.3; neither the sinking nor the flicker dims
            // it.
            _room.Alpha = float.Lerp(Dark, 1, lit);
            // With lit at 1, the halo wavers between 0.9 and 1.1 while rest is 0, and stands still
            // at 0.7 once rest is 1, because the flicker fades out too.
            _halo.Alpha = lit * (1 - 0.3f * rest + flicker * (1 - rest));
            _glow.Alpha = rest;
            _fire.Rate = 70 * (1 - rest);
            _sparks.Rate = 3 * (1 - rest);
            await Wait.Frame;
        }
        // Stops new flames and sparks for good, while the halo and the glow keep their last
        // values.
        _fire.Rate = _sparks.Rate = 0;
    }
}
