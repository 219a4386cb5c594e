using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings of the app with one game.</summary>
internal sealed class UI_Settings : VantorUI
{
    internal SceneObject? _closeButton;

    public static UI_Settings? Instance => Services.Find<UI_Settings>();

    /// <summary>Shows them where the accounts are.</summary>
    public void ShowAccount() => Show();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
