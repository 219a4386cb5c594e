using Corvelle.Engine;

namespace Corvelle;

/// <summary>Author and logos on the splash screen.</summary>
internal sealed class SplashScreenCreditsAsset
{
    public const string Path = "Extras/SplashScreen Credits Settings";

    internal string gameAuthorName = "Atelier Corvelle";
    internal Sprite[] logos = [];
}
