using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a secret scene holds, and the ways from here: through the door, for a price if need be, or past it.</summary>
internal sealed class AIOUnlockSecretSceneSelectionPage : AIOAbstractPage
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
    internal Icons[] _icons = [];
    internal LayoutGroup? _mainLayout;
    private bool _isSuccess;

    public void SetParameters(UIParameters parameters)
    {
        _uiParameters = parameters;
        _isSuccess = AIOUnlockSecretScene.Instance is { IsSuccess: true };
    }

    public void UpdateUI()
    {
        UpdateUIResponsiveness();
        UpdateUILabels();
        UpdateUIDynamicIcons();
        UpdateUIBackground();
        UpdateCTA();
        UpdateCurrencyLabels();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrencyManager.Instance.OnCurrencyUpdate += OnCurrencyUpdate;
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
    }

    protected override void OnLocalizeEventHandler()
    {
        UpdateUILabels();
        UpdateCurrencyLabels();
    }

    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum type, int amount) => UpdateCurrencyLabels();

    private void UpdateUIResponsiveness()
    {
        var room = VantorUIRoot.GetResponsiveCode();
        foreach (var icon in _icons)
        {
            if (room.Height == UIHeightResponsiveCode.HeightTooBig)
                icon.SetToSizeSmall();
            else
                icon.SetToSizeDefault();
        }
        _mainLayout?.Widths = room.Width == UIWidthResponsiveCode.WidthTooBig ? ChildSize.Fit : ChildSize.Preferred;
    }

    private void UpdateUILabels() => _titleLabel?.Text = Progression.Instance.CurrentChapter?.DisplayName ?? "";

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

    private void UpdateUIBackground()
    {
        _imageHeader?.Sprite = _isSuccess ? _headerSuccess : _headerFail;
        _imageBackground?.Color = _isSuccess ? Theme.SecretEarned : Theme.SecretMissed;
    }

    private void UpdateCTA()
    {
        _payButton?.Active = !_isSuccess;
        _playButton?.Active = _isSuccess;
    }

    private void UpdateCurrencyLabels()
    {
        if (ShopModel.Instance.SecretSceneDefaultShopItem is not { Cost: var cost })
            return;
        _inStockCounter?.Active = !cost.IsIAPPurchase && !_isSuccess;
        _inStockLabel?.Text = cost.GetStockText().TintIcons(Theme.Saltlight.Main);        // the pale diamond of dark pages can't be seen on this paper
        _currencyLabel?.Text = i18n.Translate("SECRETSCENE_PAY").Replace("{price}", cost.GetPriceText());
    }

    /// <summary>A thing that the scene holds. Its icon is drawn in the middle of the icon's room, its words from the left of theirs.</summary>
    internal readonly record struct Icons(LayoutElement? layoutElement, ScreenRect? rectIcon, ScreenRect? rectLabel)
    {
        public void SetToSizeDefault() => SetSize(350, 200, 200);

        /// <summary>For a window that is too low.</summary>
        public void SetToSizeSmall() => SetSize(400, 150, 400);

        private void SetSize(float width, float iconHeight, float labelWidth)
        {
            layoutElement?.MinWidth = width;
            if (rectIcon != null)
                (rectIcon.Height, rectIcon.AnchoredPosition) = (iconHeight, default);
            if (rectLabel != null)
                (rectLabel.Width, rectLabel.AnchoredPosition) = (labelWidth, default);
        }
    }
}
