using Corvelle.Engine;

namespace Corvelle;

/// <summary>A way to draw pictures.</summary>
internal sealed record Material(bool IsGrey)
{
    /// <summary>Where the one for disabled things is kept.</summary>
    public const string Disabled = "Materials/UI_Disabled";

    public static void Apply(Material? material, Picture picture) => picture.IsGrey = material?.IsGrey ?? false;
}
