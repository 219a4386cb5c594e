/*
 * Polls the Energie singleton on each frame and rewrites a label only while the number on screen
 * differs from its balance. OnFrame also binds to the current instance and subscribes the main
 * label to its change event, so that label is rewritten on the event even if the balance is
 * unchanged. Both update methods pass their balance through Approach, which chooses between a jump
 * and a partial step.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The energy display of the reading screen. Spent energy disappears at once; a large gain is counted up.</summary>
internal sealed class HUDEnergyWidget : VantorUI
{
    private const float LerpSpeed = 0.05f;

    internal Label? _energyLabel;
    internal Label? _energyBonusLabel;
    private Energie? _energyScript;
    /// <summary>
    /// Starting at -1 makes a balance of 0 count as a difference on the first update, which is what
    /// hides an empty bonus label.
    /// </summary>
    private int _energyDisplayed = -1, _energyBonusDisplayed = -1;

    public static SceneObject Template()
    {
        var widget = new HUDEnergyWidget { _energyLabel = new Label(), _energyBonusLabel = new Label { Style = Theme.Note with { Wrap = false } } };
        var counter = Theme.Counter(IconName.Energy, widget._energyLabel);
        counter.Children.Add(Theme.Text(widget._energyBonusLabel, "Bonus"));
        counter.Name = nameof(HUDEnergyWidget);
        counter.Arranged(padding: new(28, 0));
        return counter.With(Theme.Background(Theme.FieldCorner, Theme.Palette.Background.WithAlpha(0.72f)), widget);
    }

    public void UpdateEnergyLabel()
    {
        if (_energyLabel == null || _energyScript is not { } energy)
            return;
        _energyDisplayed = Approach(_energyDisplayed, energy.GameEnergy, 9);
        string number = energy.TotalEnergy == 0 ? $"<color={Theme.WarningColor}><b>0</b></color>" : $"{_energyDisplayed}";
        _energyLabel.Text = $"{number}/{energy.MaxEnergy}";
    }

    public void UpdateEnergyBonusLabel()
    {
        if (_energyBonusLabel == null || _energyScript is not { } energy)
            return;
        _energyBonusDisplayed = Approach(_energyBonusDisplayed, energy.TotalBonusEnergy, 49);
        _energyBonusLabel.Owner.Active = _energyBonusDisplayed > 0;
        _energyBonusLabel.Text = $"<color={Theme.FlameInText}><b>+{_energyBonusDisplayed}</b></color>";
    }

    protected override void OnFrame()
    {
        // Binds again once the held instance is no longer alive, so the display follows its
        // successor.
        if (!Alive(_energyScript) && Energie.GetInstance() is { } energy)
        {
            _energyScript = energy;
            energy.OnEnergyValuesChangedEvent += UpdateEnergyLabel;
        }
        if (_energyScript is not { } balances)
            return;
        if (_energyDisplayed != balances.GameEnergy)
            UpdateEnergyLabel();
        if (_energyBonusDisplayed != balances.TotalBonusEnergy)
            UpdateEnergyBonusLabel();
    }

    protected override void OnDestroy() => _energyScript?.OnEnergyValuesChangedEvent -= UpdateEnergyLabel;

    /// <param name="jump">Every fall, and a rise by at most this amount, is shown at once.</param>
    private static int Approach(int shown, int wanted, int jump)
    {
        // Covers 5 % of the gap per call, rounded up so that a small gap still advances. With jump
        // 9, 0 towards 1000 gives 50, then 98; from 990 the step is 991, the remaining 9 is within
        // the jump, and 1000 is returned.
        int next = (int)MathF.Ceiling(shown + (wanted - shown) * LerpSpeed);
        return wanted - next <= jump ? wanted : next;
    }
}
