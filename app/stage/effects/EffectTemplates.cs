/*
 * Builds the object trees of the stage's particle effects. All pairs the names used in lines with
 * the methods that make them. Most of these methods describe their particles and pass them to
 * Build, which wraps them in an object with an FXParticles. That component takes the rate, speed
 * and colour given here as its base values and applies the line's parameters and the device's
 * quality to them. PaintRay and PaintDrop draw the two sprites that need a shape of their own.
 */
using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The particles of each effect. They are few and slow, because a still stage is redrawn only for them.</summary>
internal static class EffectTemplates
{
    /// <summary>The effects by their names in the lines of a story.</summary>
    public static readonly (string Name, Func<SceneObject> Make)[] All =
        [("dust", Dust), ("godrays", GodRays), ("rain", Rain), ("fog", Fog), ("vignette", FXVignetting.Template)];

    private static readonly Vector2 _view = new(20, 11);
    private static readonly PerRun<Sprite> _ray = new(static () => new(Texture.Paint("ray", 192, 256, PaintRay)));
    private static readonly PerRun<Sprite> _drop = new(static () => new(Texture.Paint("drop", 24, 128, PaintDrop)));

    /// <summary>
    /// The rate is only a base: the default expression asks for density 15, which makes it 0.6 * 15
    /// = 9 at full quality.
    /// </summary>
    public static SceneObject Dust() => Build(new Particles
    {
        Rate = 0.6f,
        Lifetime = new(6, 10),
        Speed = new(0.05f, 0.25f),
        Size = new(0.04f, 0.15f),
        Sway = 0.2f,
        Area = _view,
        Gravity = new(0, 0.015f),
        Color = Theme.Dust.WithAlpha(0.6f),
        IsAdditive = true,
        StartsFull = true,
    });

    public static SceneObject GodRays()
    {
        // The sprite already contains the slanted beam, so the particles only drift slowly to the
        // side, at direction 0.
        var rays = Build(new Particles
        {
            Sprite = _ray.Value,
            Rate = 0.25f,
            Lifetime = new(9, 13),
            Speed = new(0.05f, 0.12f),
            Direction = new(0),
            Size = new(8),
            Area = new(15, 0.5f),
            Fade = (0.45f, 0.45f),
            Color = Theme.Rays.WithAlpha(0.1f),
            IsAdditive = true,
            StartsFull = true,
        });
        rays.Children[0].Rect.LocalPosition = new(0, 1.5f);        // they begin above the view
        return rays;
    }

    public static SceneObject Rain()
    {
        // Directions are in degrees, with 90 pointing up. 259 is thus 11 degrees off straight
        // down, towards the left, and roughly follows the slant of the streak in PaintDrop.
        var rain = Build(new Particles
        {
            Sprite = _drop.Value,
            Rate = 90,
            Lifetime = new(0.8f, 1),
            Speed = new(14, 18),
            Direction = new(259),
            Size = new(0.12f, 0.2f),
            Area = new(24, 3),
            Fade = (0, 0.1f),
            Color = Theme.Rain.WithAlpha(0.5f),
            StartsFull = true,
        });
        // The drops start above the view and a little to the right, against their drift to the
        // left.
        rain.Children[0].Rect.LocalPosition = new(1.5f, 7.5f);
        return rain;
    }

    public static SceneObject Fog()
    {
        // Unlike dust and rays, fog isn't additive, so it can veil bright parts of the picture
        // instead of only lighting them up. It drifts to the right, within 5 degrees of level.
        var fog = Build(new Particles
        {
            Rate = 0.8f,
            Lifetime = new(12, 18),
            Speed = new(0.15f, 0.4f),
            Direction = new(-5, 5),
            Size = new(10),
            Area = new(18, 3),
            Fade = (0.4f, 0.4f),
            Color = Theme.Fog.WithAlpha(0.45f),
            StartsFull = true,
        });
        // The offset belongs on the child, because FXParticles overwrites the position of the
        // outer object with the line's "position", which is 0 by default.
        fog.Children[0].Rect.LocalPosition = new(-1, -3);
        return fog;
    }

    /// <summary>Particles that rise once, each time the object is activated.</summary>
    public static SceneObject Transition() => new("Transition")
    {
        Active = false,
        Components =
        {
            new Particles
            {
                // This object has no FXParticles, so neither a line's parameters nor the quality
                // level changes these values.
                Layer = LayerSorting.LayerFgFx, Bursts = [new Burst(0, 60)], Loops = false, Duration = 1, Lifetime = new(1.2f, 2.6f), Speed = new(1, 4),
                Direction = new(75, 105), Size = new(0.05f, 0.3f), Sway = 0.3f, Area = new(20, 6), Fade = (0.15f, 0.6f),
                Color = Theme.Motes, IsAdditive = true,
            },
        },
    };

    private static SceneObject Build(Particles particles)
    {
        // For effects on the stage this is only a start value: FXParticles sets the layer again
        // from the line's parameters.
        particles.Layer = LayerSorting.LayerBgFx;
        return new SceneObject { Components = { new FXParticles() }, Children = { new SceneObject("particles") { Components = { particles } } } };
    }

    /// <summary>Paints a beam of light that comes from the upper left and fades out.</summary>
    private static void PaintRay(SKCanvas canvas)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7),
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 256), [SKColors.White, SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        using var beam = new SKPathBuilder();
        // The beam widens from 34 to 84 pixels. It reaches beyond the top and bottom of the
        // canvas, so that the blur softens its sides but leaves no soft edge across its start.
        beam.AddPoly([new(24, -20), new(58, -20), new(176, 260), new(92, 260)]);
        using var path = beam.Detach();
        canvas.DrawPath(path, paint);
    }

    private static void PaintDrop(SKCanvas canvas)
    {
        // The gradient runs along the streak, from a transparent tail at the top to a white head
        // at the bottom. The ends stay inside the 24 by 128 canvas, so the round caps aren't cut
        // off.
        using var paint = new SKPaint
        {
            IsAntialias = true,
            StrokeWidth = 3,
            StrokeCap = SKStrokeCap.Round,
            Shader = SKShader.CreateLinearGradient(new(22, 2), new(2, 126), [SKColors.White.WithAlpha(0), SKColors.White], SKShaderTileMode.Clamp),
        };
        canvas.DrawLine(21, 4, 3, 124, paint);
    }
}
