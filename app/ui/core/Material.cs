using Corvelle.Engine;

namespace Corvelle;

/// <summary>A way to draw pictures.</summary>
internal sealed record Material(bool IsGrey)
{
    /// <summary>Resource path of the material for disabled items.</summary>
    public const string Disabled = "Materials/UI_Disabled";

    public static void Apply(Material? material, Picture picture) => picture.IsGrey = material?.IsGrey ?? false;
}
