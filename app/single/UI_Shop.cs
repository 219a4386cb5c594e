using Corvelle.Engine;

namespace Corvelle;

/// <summary>The shop of an app with one game.</summary>
internal sealed class UI_Shop : VantorUI, IOnly<UI_Shop>
{
    public static UI_Shop? Instance => Services.Find<UI_Shop>();
}
