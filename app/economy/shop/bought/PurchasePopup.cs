using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says that something has arrived that was paid for. Enter, Escape and its button close it alike.</summary>
internal abstract class PurchasePopup : Popup
{
    internal readonly MotionPlayer _subAnimation = new();

    public override void Show()
    {
        base.Show();
        _subAnimation.Play();
    }

    /// <summary>With the currency's icon.</summary>
    protected static string AmountOf(Reward reward) => $"{reward.Amount} {$"[ICON_{reward.CurrencyType}]".ToUpperInvariant().FormatIconsMarkup()}";

    protected override void Dismiss()
    {
        RemoveFromHistory();                                // first, as its end may lead a page back
        Hide();
    }

    protected SceneObject Build(SceneObject sign)
    {
        var ok = Theme.Button("OK", Dismiss, ButtonKind.Primary).Localized("OK").Sized(width: 320);
        return Build(this, sign, Theme.Buttons(ok), ok);
    }
}
