/*
 * Compares the connection with the banner's state in OnFrame and calls Show or Hide only when the
 * two disagree. Template builds the banner on the stage that popups use and then moves it to the
 * top edge.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A banner that is shown while the game server can't be reached.</summary>
internal sealed class UI_InternetCheck : VantorUI
{
    internal readonly Label _mainTextLabel = new() { Style = Theme.Note with { Color = Theme.Ink } };

    /// <summary>Without the address of a server, this only depends on whether the network is switched off.</summary>
    private static bool IsReachable => ConfigSettings.Settings.host is not "" and var host ? Network.Instance.CanReach(host) : !Network.Instance.IsOff;

    public static SceneObject Template()
    {
        // OnFrame is what brings the banner back, so its object has to stay active while it is
        // hidden.
        var banner = new UI_InternetCheck { _deactivateObjectByDefaultOnHide = false };
        var chip = Theme.Row("Banner", Theme.SmallGap, Theme.Dot(Theme.WarningColor), Theme.Text(banner._mainTextLabel))
            .Arranged(padding: new(Theme.GroupGap, Theme.CardGap))
            .With(OuterEffect.Shadow(Theme.CardCorner), Theme.PanelBackground(corner: Theme.CardCorner));
        var tree = Popup.Stage(banner, chip, ZOrder.NetworkBanner);
        // The stage fills the whole screen, and the page below must stay usable.
        tree.Get<CanvasGroup>()!.CatchesPointer = false;
        tree.Children[0].Arranged(alignment: new(0.5f, 1), padding: new(0, 0, Top: 144, 0));
        return tree;
    }

    public override void Show()
    {
        Translate();
        base.Show();
    }

    protected override void OnLocalizeEventHandler() => Translate();

    protected override void OnFrame()
    {
        // Reachable and hidden, or unreachable and shown: nothing to do.
        if (IsReachable == !IsShown)
            return;
        if (IsShown)
            Hide();
        else
            Show();
    }

    private void Translate() => _mainTextLabel.Text = i18n.Translate("ERROR_CONNEXION_SERVER");
}
