using Corvelle.Engine;

namespace Corvelle;

/// <summary>All that can pay for reading, in the menu of a paused story: shared by all books, the book's bonus, today's.</summary>
internal sealed class AIOInGameEnergyButton : VantorUI
{
    internal required Label text;
    private Energie? _energy;

    public static SceneObject Template()
    {
        var button = new AIOInGameEnergyButton { text = new Label { Style = Look.Note with { Alignment = Look.Centered } } };
        return new SceneObject(nameof(AIOInGameEnergyButton)) { Components = { Look.Ground(Look.CardCorner, Look.Saltlight.Key), button }, Children = { Look.Words(button.text).Filling(Look.Between, Look.Between) } }
            .Sized(360, 112);
    }

    public void UpdateText()
    {
        if (_energy is { } energy)
            text.Text = $"{i18n.GetInstance().getTranslation("ENERGIE")}\n{Energie.AiOBonusEnergy} / {energy.GameBonusEnergy} / {energy.GameEnergy}";
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnFirstFrame()
    {
        _energy = Energie.GetInstance();
        _energy?.OnEnergyValuesChangedEvent += UpdateText;
        WhenGone(() => _energy?.OnEnergyValuesChangedEvent -= UpdateText);
        UpdateText();
    }

    protected override void OnLocalizeEventHandler() => UpdateText();
}
