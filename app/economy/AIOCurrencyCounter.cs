/*
 * Keeps the shown number apart from the balance it should reach and moves it there frame by frame.
 * OnCreate starts at the currency manager's balance and listens for changes; in the single-story
 * app, OnFirstFrame does the same with the energy of the game. UpdateUI sets only the target and
 * the distance, and OnFrame does the counting and writes the label.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the reader's balance of a currency. Counts up or down to a new balance within about a second.</summary>
internal sealed class AIOCurrencyCounter : VantorUI
{
    internal Currencies.CurrencyTypeEnum _currency;
    internal Label? _counter;
    private float _currentDisplayed;
    /// <summary>
    /// Negative while there is nothing to count, so balances have to be 0 or more.
    /// </summary>
    private float _targetCount;
    private float _targetDiff;

    public static SceneObject Template(Currencies.CurrencyTypeEnum currency)
    {
        bool isEnergy = currency == Currencies.CurrencyTypeEnum.Energy;
        var counter = new AIOCurrencyCounter { _currency = currency, _counter = new Label() };
        var item = Theme.Counter(isEnergy ? IconName.Energy : IconName.Diamonds, counter._counter);
        var ring = OuterEffect.Ring(Theme.ChipCorner);
        var button = new Button { Clicked = isEnergy ? counter.UI_ClickOnEnergy : counter.UI_ClickOnDiamond };
        return item.With(
            new HitArea(), ring, new LayoutElement { MinHeight = Theme.SmallHeight },
            new TabFace(button) { Words = [counter._counter], Ring = ring, IsChosen = true }, button, counter);
    }

    public void UpdateUI(Currencies.CurrencyTypeEnum currency, int amount)
    {
        if (currency != _currency)
            return;
        _targetCount = amount;
        // Measured from the number on display, so a change during a count continues from there
        // without a jump.
        _targetDiff = amount - _currentDisplayed;
    }

    public void UI_ClickOnEnergy() => UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Energy);

    public void UI_ClickOnDiamond() => UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Diamond);

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrencyManager.Instance.OnCurrencyUpdate += UpdateUI;
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= UpdateUI);
        _currentDisplayed = _targetCount = CurrencyManager.Instance.GetCurrencyAmount(_currency);
    }

    /// <summary>In the single-story app, energy belongs to the game: its value comes from <see cref="Energie"/>, not from the currency manager.</summary>
    protected override void OnFirstFrame()
    {
        if (_currency != Currencies.CurrencyTypeEnum.Energy || ConfigSettings.Settings.aioBuild || Energie.GetInstance() is not { } energy)
            return;
        void Follow() => UpdateUI(_currency, energy.GameEnergy);
        energy.OnEnergyValuesChangedEvent += Follow;
        WhenDestroyed(() => energy.OnEnergyValuesChangedEvent -= Follow);
        _currentDisplayed = _targetCount = energy.GameEnergy;
    }

    protected override void OnFrame()
    {
        if (_counter == null || _targetCount < 0)
            return;
        // The whole distance is covered in about a second: from 100 to 160 with frames of 0.02
        // seconds, each step is 1.2. A remainder smaller than a step is set exactly, as adding
        // steps could pass the target and never equal it.
        float step = _targetDiff * Host.FrameLength;
        if (_currentDisplayed == _targetCount)
            _targetCount = -1;
        else
            _currentDisplayed = Math.Abs(_targetCount - _currentDisplayed) < Math.Abs(step) ? _targetCount : _currentDisplayed + step;
        // Rounded up, so a count down to 0 shows 0 only at its end.
        _counter.Text = MathF.Ceiling(_currentDisplayed).ToString(CultureInfo.InvariantCulture);
    }
}
