/*
 * Builds the card for the energy tied to the open story, with that story's picture and name, and
 * removes it from view while the pool is empty.
 */
using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>The energy that was won or bought for the open story only.</summary>
internal sealed class AIOMenuDisplayEnergyBonus : AIOMenuDisplayEnergyButton
{
    internal readonly Label _label = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };

    public static SceneObject Template()
    {
        var pool = new AIOMenuDisplayEnergyBonus();
        return pool.Build(pool.Amount(), Theme.Text(pool._label));
    }

    public override void OnEnergyValuesChangedEventHandler()
    {
        UpdateUI();
        // Zero and a missing energy instance both hide the card. Visibility is decided here and
        // not in UpdateUI, so a mere change of highlight leaves it alone.
        Owner.Active = _energy is { GameBonusEnergy: not 0 };
    }

    public override void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) => SelectWhen(to == EnergySpendingType.GameBonus);

    public override void UpdateUI()
    {
        base.UpdateUI();
        ShowStory();
        OnLocalizeEventHandler();
        TriggerProcessScripts();
    }

    protected override void OnLocalizeEventHandler()
    {
        // Without an open book, neither the description nor the counter is written.
        if (Book is not { } book)
            return;
        _label.Text = i18n.Translate("AIO_ENERGY_BONUS_DESC").ReplaceAll("{X}", book.BookGame.DisplayName);
        _counterLabel.Text = $"{_energy?.GameBonusEnergy}";
    }
}
