using Corvelle.Engine;

namespace Corvelle;

/// <summary>A colour mood that many sprites share. The selected shader determines how much of it is shown.</summary>
internal sealed class SpriteMaterial
{
    /// <summary>Resource path of the material from which copies are made.</summary>
    public const string Path = "Materials/SpriteColorTemperature";

    public const string Full = "Vantor/Sprites/Default Color Temperature";
    public const string WithoutContrast = $"{Full} LQ";
    public const string ForSlowDevices = "Vantor/Sprites/Default";
    public const string Plain = "Sprites/Default";

    private Grading _grading;
    private string _shader = Full;

    public ColorMood Mood { get; } = new();

    public Grading Grading
    {
        get => _grading;
        set
        {
            _grading = value;
            Apply();
        }
    }

    public string Shader
    {
        get => _shader;
        set
        {
            _shader = value;
            Apply();
        }
    }

    public SpriteMaterial Copy() => new() { Grading = _grading, Shader = _shader };

    private void Apply() => Mood.Matrix = _shader switch
    {
        Full => _grading.ToMatrix(),
        WithoutContrast => (_grading with { _Contrast = 0 }).ToMatrix(),
        _ => ColorMatrix.Identity,
    };
}
