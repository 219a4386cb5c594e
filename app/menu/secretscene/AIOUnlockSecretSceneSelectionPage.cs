using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a secret scene holds, and the ways from here: through the door, for a price if need be, or past it.</summary>
internal sealed class AIOUnlockSecretSceneSelectionPage : VantorUI
{
    internal SceneObject? _iconIllustration;
    internal SceneObject? _iconExclusive;
    internal SceneObject? _iconFreeReading;
    internal Picture? _imageHeader;
    internal Sprite? _headerSuccess;
    internal Sprite? _headerFail;
    internal Picture? _imageBackground;
    internal Label? _titleLabel;
    internal Label? _currencyLabel;
    internal SceneObject? _inStockCounter;
    internal Label? _inStockLabel;
    internal SceneObject? _payButton;
    internal SceneObject? _playButton;
    internal LayoutGroup? _mainLayout;
    private bool _isSuccess;

    public void SetParameters(UIParameters parameters)
    {
        _uiParameters = parameters;
        _isSuccess = AIOUnlockSecretScene.Instance is { IsSuccess: true };
    }

    public void UpdateUI()
    {
        _mainLayout?.Flow = ReadingPlace.IsTall ? Flow.Column : Flow.Row;
        UpdateUILabels();
        UpdateUIDynamicIcons();
        _imageHeader?.Sprite = _isSuccess ? _headerSuccess : _headerFail;
        _imageBackground?.Color = _isSuccess ? Look.SecretEarned : Look.SecretMissed;
        _payButton?.Active = !_isSuccess;
        _playButton?.Active = _isSuccess;
        if (!_isSuccess)
            UpdateCurrencyLabels();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrencyManager.Instance.OnCurrencyUpdate += OnCurrencyUpdate;
        WhenGone(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        UpdateUILabels();
        UpdateCurrencyLabels();
    }

    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum type, int amount) => UpdateCurrencyLabels();

    private void UpdateUILabels() => _titleLabel?.Text = Progression.Instance.CurrentChapter?.DisplayName;

    /// <summary>Late chapters of a story without end have their pictures only from the tenth scene on.</summary>
    private void UpdateUIDynamicIcons()
    {
        var progression = Progression.Instance;
        _iconIllustration?.Active = progression is not
        {
            CurrentGame.Type: AbstractBook.BookType.LongRunner, CurrentChapterAbsoluteId: >= 23, ProgressionValues.sceneId: <= 9,
        };
        _iconExclusive?.Active = true;
        _iconFreeReading?.Active = ConfigSettings.Settings.secretScenesUseFreeReading;
    }

    private void UpdateCurrencyLabels()
    {
        if (ShopModel.Instance.SecretSceneDefaultShopItem is not { Cost: var cost })
            return;
        _inStockCounter?.Active = !cost.IsIAPPurchase;
        if (!cost.IsIAPPurchase)
        {
            string held = CurrencyManager.Instance.GetCurrencyAmount(cost.CostCurrencyType).ToString(CultureInfo.InvariantCulture);
            // The pale diamond of dark pages can't be seen on this paper.
            _inStockLabel?.Text = i18n.GetInstance().getTranslation("AIO_SECRETSCENE_INSTOCK").Replace("{amount}", held)
                .Replace("<sprite index=11>", $"<sprite index=11 color={Look.Saltlight.Main.ToHex(true)}>");
        }
        _currencyLabel?.Text = cost.GetPriceText();
    }
}
