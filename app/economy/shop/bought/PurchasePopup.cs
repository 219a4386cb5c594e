using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class of the popups that confirm a purchase. Enter, Escape and the button close them.</summary>
internal abstract class PurchasePopup : Popup
{
    internal readonly MotionPlayer _subAnimation = new();

    public override void Show()
    {
        base.Show();
        _subAnimation.Play();
    }

    /// <summary>The amount with the icon of the currency.</summary>
    protected static string AmountOf(Reward reward) => $"{reward.Amount} {$"[ICON_{reward.CurrencyType}]".ToUpperInvariant().FormatIconsMarkup()}";

    protected override void Dismiss()
    {
        RemoveFromHistory();                                // must come first, because Hide may navigate back
        Hide();
    }

    protected SceneObject Build(SceneObject sign)
    {
        var ok = Theme.Button("OK", Dismiss, ButtonKind.Primary).Localized("OK").Sized(width: 320);
        return Build(this, sign, Theme.Buttons(ok), ok);
    }
}
