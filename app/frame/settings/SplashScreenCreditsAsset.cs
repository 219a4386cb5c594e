using Corvelle.Engine;

namespace Corvelle;

/// <summary>Who is named in the splash.</summary>
internal sealed class SplashScreenCreditsAsset
{
    public const string Path = "Extras/SplashScreen Credits Settings";

    internal string gameAuthorName = "Atelier Corvelle";
    internal Sprite[] logos = [];
}
