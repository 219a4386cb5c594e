/*
 * Keeps a banner with a shop icon and a text, which is shown for a moment and then hidden by a
 * routine. The panel it switches is the VantorUI on the same object, which OnCreate fetches, so
 * neither public method can be used before OnCreate has run.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows for a moment the message that the shop's offers have changed.</summary>
internal sealed class ShopRefreshMessageHandler : VantorComponent
{
    /// <summary>Seconds.</summary>
    internal float _displayDuration = 2;

    private VantorUI _refreshingShopPanel = null!;

    /// <summary>
    /// The canvas starts disabled and with alpha 0, so the banner is invisible until the panel is
    /// shown.
    /// </summary>
    public static SceneObject Template() =>
        Theme.Row("ShopRefresh", Theme.SmallGap,
            Theme.Image(IconName.Shop, 40, Theme.Palette.Accent), Theme.Text("", Theme.Note with { Color = Theme.Ink }).Localized("SHOP_REFRESHED"))
                .Arranged(padding: new(Theme.GroupGap, Theme.SmallGap)).FromPoint(new(0.5f, 1), new(560, 88), new(0, -AIONavBar.Height - Theme.CardGap))
                .With(
                    Theme.PanelBackground(corner: Theme.CardCorner),
                    new Canvas { Order = ZOrder.Popups, OverridesOrder = true, Enabled = false },
                    new CanvasGroup { Alpha = 0 },
                    new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                    new VantorUI { _deactivateObjectByDefaultOnHide = false },
                    new ShopRefreshMessageHandler());

    /// <summary>
    /// Starts no timer, so after true the caller has to pass false later. A waiting HideLater isn't
    /// stopped here and still hides the panel.
    /// </summary>
    public void ShowRefreshingShopPanel(bool value)
    {
        if (value)
            _refreshingShopPanel.Show();
        else
            _refreshingShopPanel.Hide();
    }

    /// <summary>Shows the message. If it is visible already, its time starts again.</summary>
    public void ShowRefreshingShopMessage()
    {
        ShowRefreshingShopPanel(true);
        StartRoutine(nameof(HideLater), HideLater());
    }

    protected override void OnCreate()
    {
        _refreshingShopPanel = Owner.Get<VantorUI>()!;
        ShowRefreshingShopPanel(false);
    }

    private async Coroutine HideLater()
    {
        // The duration is read when the wait begins; changing it affects only later messages.
        await Wait.Seconds(_displayDuration);
        ShowRefreshingShopPanel(false);
    }
}
