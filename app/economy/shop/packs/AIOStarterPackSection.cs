/*
 * Presents the starter pack as a wide banner in the shop or as a small card in a story's menu.
 * UpdateUI fetches the item, fills in texts and picture and starts the countdown; Show and the
 * text update do nothing while the bank says the pack isn't available. Build and BuildCard create
 * different objects but share the labels, the picture, the countdown and the purchase. Arrange
 * lays out the banner alone, for the window's orientation.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The starter pack, which only new readers can buy, once and for a limited time. Its price is the only highlighted button in the shop.</summary>
internal sealed class AIOStarterPackSection : AIOAbstractSection
{
    /// <summary>
    /// PictureWidth is a share of the page's width; the other values are lengths.
    /// </summary>
    private const float Height = 296, TallHeight = 560, WordsWidth = 760, PictureWidth = 0.56f;

    internal readonly Label _titleLabel = new() { Style = Theme.PageTitle with { MaxLines = 1, Wrap = false } };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    internal readonly SceneObject _countDown;
    internal readonly Label _countDownText = new() { Style = Theme.Small with { Color = Theme.Saltlight.Accent, Wrap = false } };

    private readonly OfferCountdown _timer;
    private readonly Label _priceLabel = new();
    private readonly Picture _picture = new();
    private readonly Shade _shade = new() { Deepest = 1, Color = Theme.Saltlight.Lift };
    /// <summary>
    /// Transparent until a picture supplies its colour. BuildCard replaces it by the glow of the
    /// card, so that ShowPicture can colour either form through the same field.
    /// </summary>
    private CardGlow _light = new() { Color = Color.Clear };
    /// <summary>
    /// Set by Build but not by BuildCard, so they may be used only if _isSmall is false.
    /// </summary>
    private SceneObject _art = null!, _words = null!, _buy = null!, _card = null!;

    /// <summary>Whether it is a small card among others, with a normal button.</summary>
    private bool _isSmall;
    /// <summary>
    /// Null until UpdateUI finds the pack. Purchase, countdown and texts use this item and don't
    /// ask the catalogue again.
    /// </summary>
    private ShopItem? _starterPackItem;

    public AIOStarterPackSection()
    {
        // The timer writes into the label and is itself a component of the countdown's row, added
        // below.
        _timer = new(_countDownText, addSup: false);
        _countDown = Theme.Row("Countdown", 12, Theme.Image(IconName.Timer, 26, Theme.Saltlight.Accent), Theme.Text(_countDownText, "Time"))
            .Arranged(padding: new(Theme.SmallGap, Theme.TinyGap)).With(Theme.Background(Theme.ChipCorner, Theme.Saltlight.Background), _timer);
    }

    public static SceneObject Template() => new AIOStarterPackSection().Build();

    /// <summary>The small card, for the menu of a story.</summary>
    public static SceneObject Card() => new AIOStarterPackSection { _isSmall = true }.BuildCard();

    public override void UpdateUI()
    {
        base.UpdateUI();
        if (!Bank.IsStarterPackAvailable())
            return;
        _starterPackItem = ShopModel.Instance.EarlyBirdShopItem;
        if (_starterPackItem is not { } item)
            return;
        // Comes after the item has been stored, because the method takes its texts from there and
        // returns if it is null.
        OnLocalizeEventHandler();
        _picture.Expect(show => Artwork.LoadFromShop(item.Image, show), ShowPicture);
        // An endless offer has no time to count down, so its countdown is switched off and not
        // started.
        bool ends = !TimedOfferController.Instance.IsEndlessOffer(item.Id);
        _countDown.Active = ends;
        if (ends)
            StartCountDown();
    }

    public override void Show()
    {
        if (Bank.IsStarterPackAvailable())
            base.Show();
    }

    /// <summary>
    /// Works like AIOPackItem.Purchase: the shop pages that exist are told first, and the bank is
    /// called only if HasCost confirms the cost.
    /// </summary>
    public void UI_BuyStarterPack()
    {
        AIOShopPage.Instance?.DisableIntersitialDisplay();
        AIOMenuShop.Instance?.DisableIntersitialDisplay();
        if (_starterPackItem is not { } item)
            Log.Error("UI_BuyStarterPack: ", "_starterPackItem is null.");
        else if (CurrencyManager.Instance.HasCost(item.Cost))
            Bank.Instance.StartPurchase(isAiOBook: true, item, 0, -1, -1);
    }

    /// <summary>
    /// Requires that UpdateUI has found the pack, because the id is read without a check for null.
    /// </summary>
    public void StartCountDown() => _timer.StartCountDown(_starterPackItem!.Id);

    public void StopCountDown() => _timer.StopCountDown();

    /// <summary>
    /// The banner has no sizes or anchors of its own before the first Arrange, so it is laid out as
    /// soon as it is created.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    protected override void OnLocalizeEventHandler()
    {
        // The language can change before the pack is loaded or after it has expired; the texts
        // then stay as they are.
        if (_starterPackItem is not { } item || !Bank.IsStarterPackAvailable())
            return;
        _descriptionLabel.Text = item.GetDescription();
        _titleLabel.Text = i18n.Translate(item.Title);
        string price = item.Cost.GetPriceText();
        // The colour of a reduced price is removed, because the highlighted button has nearly the same one.
        _priceLabel.Text = _isSmall ? price : price.ReplaceAll(Cost.NewPriceColor, "").TintIcons(Theme.Saltlight.OnAccent);
    }

    /// <summary>
    /// The picture lights its surroundings as well: the card's glow takes a colour found in it, at
    /// the strength of a card at rest, and the page's room is lit by it. Without a sprite nothing
    /// changes.
    /// </summary>
    private void ShowPicture(Sprite? sprite)
    {
        if (sprite == null)
            return;
        _picture.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        PictureLight.Find(sprite, color => _light.Color = color.WithAlpha(CardGlow.AtRest));
        AIOAbstractPage.LightRoom(this, sprite);
    }

    private SceneObject Build()
    {
        _art = Theme.PictureWithPlaceholder(_picture);
        _picture.Owner.Components.Add(new CropToFit(_picture) { Height = 0.4f });
        _art.Children.Add(new SceneObject("Shade") { Components = { _shade } }.Filling());
        var head = Theme.Row("Head", Theme.CardGap, Theme.Text(_titleLabel, "Title"), _countDown);
        _words = Theme.Column("Words", Theme.SmallGap, head, Theme.Text(_descriptionLabel, "Description"));
        _buy = Theme.Button("BuyStarterPack", UI_BuyStarterPack, ButtonKind.Primary, words: _priceLabel);
        var place = Theme.Row("Price", 0, _buy).Filling(Theme.GroupGap, Theme.GroupGap, Theme.GroupGap, Theme.GroupGap).Arranged(alignment: new(1, 0.5f));
        var inside = new SceneObject("Inside")
        {
            Components = { new Mask { Corner = Theme.CardCorner }, Theme.Background(Theme.CardCorner, Theme.Saltlight.Lift) },
            Children = { _art, _words },
        }.Filling();
        // The price is placed beside the masked part and not in it, so the rounded mask applies to
        // picture and words but not to the button.
        _card = new SceneObject("StarterPack") { Components = { _light }, Children = { inside, place } };
        return PageMargins.Section("Starter", this, null, _card);
    }

    private SceneObject BuildCard()
    {
        // The constructor's styles are meant for the banner; the card needs a smaller title and at
        // most two lines of description.
        _titleLabel.Style = Theme.SectionTitle with { MaxLines = 1, Wrap = false };
        _descriptionLabel.Style = Theme.Small.InLines(2);
        var corner = Theme.Row("Corner", 0, _countDown).Filling(top: Theme.CardGap, right: Theme.CardGap).Arranged(alignment: new(1));
        var card = PackCard.Template(PackCard.Offer, "StarterPack", _picture,
            Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), Theme.Text(_descriptionLabel, "Description")),
            _priceLabel, UI_BuyStarterPack, onPicture: [corner]);
        _light = card.Get<CardGlow>()!;
        return card.With(this);
    }

    /// <summary>In a portrait window the picture is above the text, in a landscape window beside it. A small card always looks the same.</summary>
    private void Arrange()
    {
        // Besides keeping the card's look, this avoids the fields that only Build sets.
        if (_isSmall)
            return;
        bool isWide = SafeArea.IsLandscape;
        // In a tall window the picture takes the upper 55 percent of 560, which is 308, and the
        // words take the 252 below. In a wide one both share the height of 296 side by side.
        _card.Sized(height: isWide ? Height : TallHeight);
        // The picture's width is limited like that of a page; otherwise the tops of the bottles would be cut off in a very wide window.
        if (isWide)
            _art.AtEdge(Edge.Right, new(PictureWidth * PageMargins.Width, 0));
        else
            _art.Filling().Rect.AnchorMin = new(0, 0.45f);
        // The shade has the colour of the card's background and starts at the side where the words
        // are, so the picture fades into the card there: over 0.4 of its width or over half its
        // height.
        _shade.From = isWide ? FillSide.Left : FillSide.Bottom;
        _shade.Rect.AnchorMax = isWide ? new(0.4f, 1) : new(1, 0.5f);
        _words.Rect.AnchorMin = new(0, 0);
        // In a wide window both anchors are at the left edge, so the width is WordsWidth. In a
        // tall one they span the card, and the width is relative to it.
        _words.Rect.AnchorMax = new(isWide ? 0 : 1, isWide ? 1 : 0.45f);
        _words.Rect.Pivot = new(0, 0.5f);
        _words.Rect.AnchoredPosition = new(56, 0);
        // The -112 is twice the offset of 56, which leaves equal margins: in a card 1000 wide the
        // words are 888 wide and reach from 56 to 944.
        _words.Rect.SizeDelta = isWide ? new(WordsWidth, 0) : new(-112, 0);
        _words.Arranged(alignment: new(0, 0.5f));
        _buy.Parent!.Arranged(alignment: new(1, isWide ? 0.5f : 0.85f));
    }
}
