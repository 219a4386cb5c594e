using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens and closes the side menu of the single-story app.</summary>
internal sealed class UI_MenuButton : VantorComponent
{
    /// <summary>The side menu.</summary>
    internal VantorUI? _menu;

    public static UI_MenuButton? Instance => Services.Find<UI_MenuButton>();

    public static void CloseStatic() => Instance?.Close();

    public void Close() => _menu?.Hide();

    protected override void OnCreate() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
