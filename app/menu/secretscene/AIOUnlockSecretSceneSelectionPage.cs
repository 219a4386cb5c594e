/*
 * Fills the page that follows the door's verdict. AIOUnlockSecretScene calls SetParameters, then
 * UpdateUI, then Show; the first stores whether the door is open, and the update methods choose
 * header, colours and buttons by it. After that, a change of language or currency rewrites just
 * the labels concerned.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows what a secret scene contains, with buttons to play it, to buy it if the door is closed, or to skip it.</summary>
internal sealed class AIOUnlockSecretSceneSelectionPage : AIOAbstractPage
{
    internal SceneObject? _iconIllustration;
    internal SceneObject? _iconExclusive;
    internal SceneObject? _iconFreeReading;
    internal Picture? _imageHeader;
    /// <summary>
    /// Both headers are set by AIOUnlockSecretScene when their pictures have loaded, and are null
    /// until then.
    /// </summary>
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
        // A copy of the state at this moment: a later change of IsSuccess shows after another
        // SetParameters and UpdateUI. Without an instance the door counts as closed.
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
        // The manager's event would otherwise keep a reference to the destroyed page and go on
        // calling it.
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
    }

    protected override void OnLocalizeEventHandler()
    {
        UpdateUILabels();
        UpdateCurrencyLabels();
    }

    /// <summary>
    /// Type and amount aren't needed, as the labels are worked out again from the shop item's cost.
    /// </summary>
    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum type, int amount) => UpdateCurrencyLabels();

    private void UpdateUIResponsiveness()
    {
        var room = VantorUIRoot.GetResponsiveCode();
        foreach (var icon in _icons)
        {
            // HeightTooBig stands for a window that is too low: icons shrink from 200 to 150 high,
            // while the labels widen from 200 to 400.
            if (room.Height == UIHeightResponsiveCode.HeightTooBig)
                icon.SetToSizeSmall();
            else
                icon.SetToSizeDefault();
        }
        _mainLayout?.Widths = room.Width == UIWidthResponsiveCode.WidthTooBig ? ChildSize.Fit : ChildSize.Preferred;
    }

    private void UpdateUILabels() => _titleLabel?.Text = Progression.Instance.CurrentChapter?.DisplayName ?? "";

    /// <summary>In late chapters of a game without an end, only secret scenes from the tenth scene on have a picture.</summary>
    private void UpdateUIDynamicIcons()
    {
        var progression = Progression.Instance;
        // Hidden only if all three conditions hold. In a LongRunner at chapter 23, scene 9 hides
        // the icon and scene 10 shows it; at chapter 22 both show it.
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
        // The two buttons exclude each other, since both follow _isSuccess.
        _payButton?.Active = !_isSuccess;
        _playButton?.Active = _isSuccess;
    }

    private void UpdateCurrencyLabels()
    {
        // Without a shop item there is no price, and the labels keep their last text.
        if (ShopModel.Instance.SecretSceneDefaultShopItem is not { Cost: var cost })
            return;
        // The stock is of use only when the scene is still to be paid for with a currency of the
        // game, so it is hidden for in-app purchases and behind an open door.
        _inStockCounter?.Active = !cost.IsIAPPurchase && !_isSuccess;
        _inStockLabel?.Text = cost.GetStockText().TintIcons(Theme.Saltlight.Main);       // the usual icon is too pale for this bright background
        _currencyLabel?.Text = i18n.Translate("SECRETSCENE_PAY").Replace("{price}", cost.GetPriceText());
    }

    /// <summary>The layout of one thing that the scene contains. The icon is centred in its area, the text is left-aligned.</summary>
    internal readonly record struct Icons(LayoutElement? layoutElement, ScreenRect? rectIcon, ScreenRect? rectLabel)
    {
        public void SetToSizeDefault() => SetSize(350, 200, 200);

        /// <summary>For a window with too little height.</summary>
        public void SetToSizeSmall() => SetSize(400, 150, 400);

        /// <summary>
        /// Parts that are null are skipped. The default position is a zero offset, which puts icon
        /// and label back on their anchors after the size has changed.
        /// </summary>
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
