/*
 * Builds the card for the daily energy, showing the amount left against the maximum and hiding
 * itself while the open book costs no energy.
 */
using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>The energy that is refilled each day.</summary>
internal sealed class AIOMenuDisplayEnergyDaily : AIOMenuDisplayEnergyButton
{
    internal readonly Label _textLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };

    protected override float PictureSide => 0.5f;

    public static SceneObject Template()
    {
        var pool = new AIOMenuDisplayEnergyDaily();
        return pool.Build(pool.Amount(), Theme.Text(pool._textLabel));
    }

    public override void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) => SelectWhen(to == EnergySpendingType.Daily);

    public override void UpdateUI()
    {
        base.UpdateUI();
        // Selecting or unselecting also ends in UpdateUI, so a change of spending type checks this
        // again. With no open book IsFreeContent is false and the card stays visible.
        Owner.Active = !IsFreeContent();
        PauseCards.SetEmpty(_thumbnailImage, _energy is { GameEnergy: 0 });
        OnLocalizeEventHandler();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowBottles("pack_e3");
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_energy is not { } energy)
            return;
        // With GameEnergy 2 and MaxEnergy 4 the counter reads 2/4, and the 4 also replaces {X} in
        // the description.
        _counterLabel.Text = $"{energy.GameEnergy}/{energy.MaxEnergy}";
        _textLabel.Text = i18n.Translate("AIO_ENERGY_DAILY_DESC").ReplaceAll("{X}", $"{energy.MaxEnergy}");
    }
}
