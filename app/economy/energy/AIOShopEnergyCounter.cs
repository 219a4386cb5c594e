/*
 * Animates a label towards the shared energy, or towards 0 if inverted. OnFirstFrame shows the
 * current balance and subscribes to the energy event, whose handler UpdateUI only sets a new
 * target. OnFrame then lets Approach move the number until it equals the target, writes it once
 * more and goes idle. In a scene without energy, only SetEnergy or a direct call of UpdateUI sets
 * a target.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the energy that all books share. Counts to a new balance quickly at first, then slowly.</summary>
internal sealed class AIOShopEnergyCounter : VantorUI
{
    private const int Idle = -1, Near = 10;
    private const float PartInFrame = 0.2f;

    internal required Label _energyBonusCounter;

    /// <summary>Counts down to 0 instead, while bought energy is added to the reader's balance.</summary>
    internal bool _inverted;

    private int _currentEnergyDisplayed;
    private int _targetEnergyCount = Idle;
    /// <summary>
    /// Kept so that OnDestroy unsubscribes from the same object that OnFirstFrame subscribed to.
    /// </summary>
    private Energie? _energy;

    public static SceneObject Template(bool inverted = false)
    {
        var counter = new AIOShopEnergyCounter { _energyBonusCounter = new Label(), _inverted = inverted };
        var item = Theme.Counter(IconName.Energy, counter._energyBonusCounter);
        var ring = OuterEffect.Ring(Theme.ChipCorner);
        var button = new Button { Clicked = counter.UI_ClickOnEnergy };
        item.With(new HitArea(), ring, new TabFace(button) { Words = [counter._energyBonusCounter], Ring = ring, IsChosen = true }, button, counter);
        return item.Sized(height: Theme.SmallHeight);
    }

    /// <summary>Shows a value without counting.</summary>
    public void SetEnergy(int energyCount) => _currentEnergyDisplayed = _targetEnergyCount = energyCount;

    public void UpdateUI() => _targetEnergyCount = _inverted ? 0 : Energie.AiOBonusEnergy;

    public void UI_ClickOnEnergy() => UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);

    protected override void OnFirstFrame()
    {
        if (Energie.GetInstance() is not { } energy)
            return;
        _energy = energy;
        energy.OnEnergyValuesChangedEvent += UpdateUI;
        SetEnergy(Energie.AiOBonusEnergy);
    }

    protected override void OnFrame()
    {
        if (_targetEnergyCount < 0)
            return;
        if (_targetEnergyCount == _currentEnergyDisplayed)
            _targetEnergyCount = Idle;
        else
            Approach();
        _energyBonusCounter.Text = _currentEnergyDisplayed.ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _energy?.OnEnergyValuesChangedEvent -= UpdateUI;
    }

    private void Approach()
    {
        // Covers a fifth of the distance in each frame, rounded up: from 0 to 100 the first values
        // are 20, 36 and 49.
        _currentEnergyDisplayed = (int)MathF.Ceiling(float.Lerp(_currentEnergyDisplayed, _targetEnergyCount, PartInFrame));
        // Rounding up alone would hold a count down to 0 at 4 for good, as 3.2 becomes 4 again;
        // the jump over the last few steps ends it.
        if (Math.Abs(_targetEnergyCount - _currentEnergyDisplayed) < Near)
            _currentEnergyDisplayed = _targetEnergyCount;
    }
}
