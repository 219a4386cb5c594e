/*
 * Tints the screen edges through the shared UI_Vignetting overlay, which it drives but doesn't
 * create. ApplyParameters passes on the values read from the effect's parameters, and Destroy
 * sends the alpha back to 0 before the base class cleans up.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Colours the edges of the reading screen.</summary>
internal sealed class FXVignetting : FXInstance
{
    private const float TimeToLeave = 1;

    private static UI_Vignetting? _uiScript => UI_Vignetting.Instance;

    public static SceneObject Template() => new() { Components = { new FXVignetting() } };

    public override void ApplyParameters()
    {
        if (_uiScript is not { } overlay)
            return;
        Parameters.time = GetFloatParameter("time", 1);
        Parameters.color = GetColorParameter("color", Color.Black);
        // "opacity" wins over "alpha": 0.3 and 0.8 give 0.3. With neither, this stays null and the
        // colour's own alpha is used below.
        Parameters.opacity = ReadAlpha("opacity") ?? ReadAlpha("alpha");
        overlay.SetVignetting(Parameters.color.WithAlpha(Parameters.opacity ?? Parameters.color.A), Parameters.time);
    }

    public override void Destroy()
    {
        _uiScript?.SetVignettingAlpha(0, TimeToLeave);
        base.Destroy();
    }

    // Does nothing, because this effect is fast enough for any device.
    protected override void OnPerformanceQualityChangedEventHandler(PerformanceQuality quality) { }

    private float? ReadAlpha(string key) => GetStringParameter(key) is { } value ? MathAndConversions.FloatParse(value) : null;
}
