using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A button in the menu of a story. It shows three balances (the energy that all books share, the bonus of this book, and today's energy) and
/// opens the page about energy.
/// </summary>
internal sealed class AIOInGameEnergyButton : VantorUI
{
    internal readonly Label text = new();
    private Energie? _energy;

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var button = new AIOInGameEnergyButton();
        var made = Theme.Button(nameof(AIOInGameEnergyButton), UI_OnClick, words: button.text).With(button);
        button.text.Style = Theme.Small with { Color = Theme.Ink, Alignment = Theme.Centered, Wrap = false };
        return made;
    }

    public void UpdateText()
    {
        if (_energy is { } energy)
            text.Text = $"{i18n.Translate("ENERGIE")}\n{Energie.AiOBonusEnergy} / {energy.GameBonusEnergy} / {energy.GameEnergy}";
    }

    public static void UI_OnClick() => AIOMenuBar.Instance?.ShowPage("energy", null);

    protected override void OnFirstFrame()
    {
        _energy = Energie.GetInstance();
        _energy?.OnEnergyValuesChangedEvent += UpdateText;
        WhenDestroyed(() => _energy?.OnEnergyValuesChangedEvent -= UpdateText);
        UpdateText();
    }

    protected override void OnLocalizeEventHandler() => UpdateText();
}
