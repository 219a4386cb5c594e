/*
 * Sets the alpha of its CanvasGroup straight to 1 or 0 before the base class shows or hides the
 * window. OnCreate takes the group from the owner unless one was assigned earlier.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A loading sign that appears and disappears without fading.</summary>
internal sealed class UI_LoaderWindow : VantorUI, ISingleton<UI_LoaderWindow>
{
    internal CanvasGroup? _canvasGroup;

    public static UI_LoaderWindow? Instance => Services.Find<UI_LoaderWindow>();

    public override void Show()
    {
        _canvasGroup?.Alpha = 1;
        base.Show();
    }

    public override void Hide()
    {
        _canvasGroup?.Alpha = 0;
        base.Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _canvasGroup ??= Owner.Get<CanvasGroup>();
    }
}
