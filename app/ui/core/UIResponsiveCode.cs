using System.Numerics;

namespace Corvelle;

internal enum UIWidthResponsiveCode { Default, WidthTooSmall, WidthTooBig }

internal enum UIHeightResponsiveCode { Default, HeightTooSmall, HeightTooBig }

/// <summary>Says whether the normal layout of pages is too small or too big for the area that they have, and in which direction.</summary>
internal readonly record struct UIResponsiveCode(UIWidthResponsiveCode Width, UIHeightResponsiveCode Height)
{
    public static UIResponsiveCode Default => default;

    /// <param name="size">Canvas units.</param>
    public static UIResponsiveCode For(Vector2 size) => (size.X, size.Y) switch
    {
        ( >= 2200, < 1240) => new(UIWidthResponsiveCode.Default, UIHeightResponsiveCode.HeightTooBig),
        ( < 2200, >= 1240) => new(UIWidthResponsiveCode.WidthTooBig, UIHeightResponsiveCode.Default),
        ( >= 2200, >= 1500) => new(UIWidthResponsiveCode.Default, UIHeightResponsiveCode.HeightTooSmall),
        ( >= 2500, _) => new(UIWidthResponsiveCode.WidthTooSmall, UIHeightResponsiveCode.Default),
        ( < 2200, _) => new(UIWidthResponsiveCode.WidthTooBig, UIHeightResponsiveCode.HeightTooBig),
        _ => Default,
    };

    public override string ToString() => $"{Width}:{Height}";
}
