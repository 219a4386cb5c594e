using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shown while old pictures and sounds are deleted from the cache.</summary>
internal sealed class UI_ClearCache : VantorUI, ISingleton<UI_ClearCache>
{
    public static UI_ClearCache? Instance => Services.Find<UI_ClearCache>();

    public static SceneObject Template() => Popup.Stage(
        new UI_ClearCache { _displayInterfaceBackground = true },
        Popup.Panel(null, Cover.Spinner().Sized(height: 176), Theme.Text("", Theme.Question).Localized("CACHE_CLEARING")), ZOrder.Popups);
}
