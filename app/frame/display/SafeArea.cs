using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps its object away from notches and round corners.</summary>
internal sealed class SafeArea : VantorComponent
{
    /// <summary>The window is wider than high.</summary>
    public static bool IsLandscape => Host.Current.ScreenSize.X > Host.Current.ScreenSize.Y;
}
