using Corvelle.Engine;

namespace Corvelle;

internal sealed class OpenUrlBtn : VantorComponent
{
    internal string url = "https://corvelle.example";

    /// <summary>Empty when French readers go to the same page.</summary>
    internal string url_fr = "";

    public void Open() => UrlOpener.Instance.Open(i18n.GetInstance().GetCurrentAppLanguage() == "FR" && url_fr != "" ? url_fr : url);
}
