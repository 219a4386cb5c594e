/*
 * Adapts one particle emitter to the line's parameters, the quality level and the place where it
 * is shown. OnCreate finds the emitter and stores its original values; until then ApplyParameters
 * does nothing. ApplyParameters runs again whenever the parameters or the quality change, and on a
 * UI screen at each activation. Destroy lets a visible effect fade before its object goes, and
 * OnDeactivate cuts that fade short.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An effect that consists of particles. When it ends they fade out, so that none remain if the next background is black.</summary>
internal sealed class FXParticles : FXInstance
{
    private const float ThinOnScreens = 0.15f, ThinOnMediumDevices = 0.35f, SecondsToFade = 0.8f;

    /// <summary>For effects that play once.</summary>
    internal bool _deactivateOnFinished;

    private Particles? _particleSystem;
    private VantorUI? _uiParent;
    /// <summary>
    /// The emitter's own values, read once. ApplyParameters multiplies these and not the current
    /// ones, so that repeated calls don't add up.
    /// </summary>
    private float _defaultDensity;
    private Between _defaultSpeed;
    private Color _defaultColor;
    private float _qualityMultiplier = 1;
    private bool _isDetroying;

    public override void ApplyParameters()
    {
        if (_particleSystem is not { } particles)
            return;
        _qualityMultiplier = Performance.Instance.Quality switch
        {
            PerformanceQuality.LOW => _uiParticles ? ThinOnScreens : 0,
            PerformanceQuality.MEDIUM => ThinOnMediumDevices,
            _ => 1,
        };
        Parameters.density = GetFloatParameter("density", 1);
        float scaled = Parameters.density * _qualityMultiplier;
        // A base rate of 0 can't be multiplied, so the scaled density itself can serve as the
        // rate. Otherwise dust with base 0.6 and density 15 gets 15 * 0.35 * 0.6 = 3.15 on a
        // medium device.
        particles.Rate = _defaultDensity == 0 && scaled != 1 ? scaled : scaled * _defaultDensity;
        // On a UI screen only the density counts; speed, colour, layer and position stay as the
        // template has them.
        if (_uiParticles)
            return;
        Parameters.speed = GetFloatParameter("speed", 1);
        Parameters.layer = GetStringParameter("layer");
        Parameters.color = GetColorParameter("color", Color.White);
        Parameters.position = GetVector3Parameter("position");
        Rect.LocalPosition = Parameters.position;
        particles.Speed = _defaultSpeed * Parameters.speed;
        // Without a colour in the line the particles keep the template's, while Parameters holds
        // white, so that it doesn't count as a difference.
        particles.Color = GetColorParameter("color", _defaultColor);
        particles.Bursts = [.. particles.Bursts.Select(burst => burst with { Count = (int)particles.Rate })];
        particles.Layer = GetLayerSorting(Parameters.layer);
    }

    public override void Destroy()
    {
        // An inactive effect can't be seen, so there is nothing to fade.
        if (Owner.ActiveInTree)
            StartRoutine(nameof(Destroy), FadeAway());
        else
            Owner.Destroy();
    }

    protected override void OnCreate()
    {
        // This must come first, because it sets _uiParticles, which the next check reads.
        base.OnCreate();
        if (!ConfigSettings.Settings.canFX && !_uiParticles)
            Owner.Active = false;
        _uiParent = Owner.GetAbove<VantorUI>();
        _uiParent?.OnHideEvent += StopEmission;
        WhenDestroyed(() => _uiParent?.OnHideEvent -= StopEmission);
        // The search includes inactive objects, since the owner may just have been switched off
        // above.
        _particleSystem = Owner.GetBelow<Particles>(inactive: true).FirstOrDefault();
        if (_particleSystem != null)
        {
            _defaultDensity = _particleSystem.Rate;
            _defaultSpeed = _particleSystem.Speed;
            _defaultColor = _particleSystem.Color;
        }
    }

    protected override void OnActivate()
    {
        // This also restores the rate that StopEmission set to 0 when the screen was hidden.
        if (_uiParticles)
            ApplyParameters();
        if (_deactivateOnFinished && _particleSystem != null)
            StartRoutine(nameof(SwitchOffAtEnd), SwitchOffAtEnd(_particleSystem));
    }

    protected override void OnDeactivate()
    {
        // If the effect is switched off in the middle of its fade, for example by a drop in
        // quality, it is removed at once.
        if (_isDetroying)
            Owner.Destroy();
    }

    private void StopEmission(VantorUI screen) => _particleSystem?.Rate = 0;

    private async Coroutine SwitchOffAtEnd(Particles particles)
    {
        // A particle emitted at the very end still lives its full time: a duration of 1 and
        // lifetimes up to 2.6 make 3.6 seconds.
        await Wait.Seconds(particles.Duration + particles.Lifetime.Max);
        if (!_uiParticles)
            Owner.Active = false;
    }

    private async Coroutine FadeAway()
    {
        _isDetroying = true;
        if (_particleSystem is { } particles)
        {
            particles.Rate = 0;
            var color = particles.Color;
            for (float time = 0; time < SecondsToFade; time += Host.FrameLength)
            {
                // The alpha is computed from the colour at the start of the fade: 0.6 has become
                // 0.3 after 0.4 of the 0.8 seconds.
                particles.Color = color.WithAlpha(color.A * (1 - time / SecondsToFade));
                await Wait.Frame;
            }
        }
        Owner.Destroy();
    }
}
