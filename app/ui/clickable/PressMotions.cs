using Corvelle.Engine;

namespace Corvelle;

/// <summary>The standard animations of pressable items: they grow under the pointer and shrink when they are pressed.</summary>
internal static class PressMotions
{
    private const float Near = 1.03f, Far = 0.97f;

    public static readonly MotionClip Enter = new("near", Theme.PointerTime) { Scale = { { Theme.PointerTime, Near } } };

    public static readonly MotionClip Exit = new("rest", Theme.PointerTime) { Scale = { { Theme.PointerTime, 1 } } };

    public static readonly MotionClip Click = Press("press", 1);

    public static readonly MotionClip ClickHovered = Press("press near", Near);

    private static MotionClip Press(string name, float after) =>
        new(name, Theme.ReleaseTime) { Scale = { { Theme.PressTime, Far }, { Theme.ReleaseTime, after } } };
}
