using Corvelle.Engine;

namespace Corvelle;

/// <summary>Who is named in the splash.</summary>
internal sealed class SplashScreenCreditsAsset
{
    public const string Path = "Extras/SplashScreen Credits Settings";

    internal string gameAuthorName = "the Corvelle workshop";
    internal Sprite[] logos = [];
}
