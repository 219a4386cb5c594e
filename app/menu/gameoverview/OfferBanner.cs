using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the offers for a whole season. In a list, an offer takes a whole line.</summary>
internal abstract class OfferBanner : AIOVerticalScrollRectButtonItem
{
    private const float Height = 200;

    /// <summary>The text on a card. It is small, because there is little room beside the price.</summary>
    protected static readonly TextStyle CardText = Theme.Small.InLines(2);

    internal readonly Label _packPriceLabel = new();

    /// <summary>How much the reader has of the currency. Only shown on cards, because their page doesn't show it elsewhere.</summary>
    internal readonly Label _inStockLabel = new() { Style = Theme.Small with { Alignment = Theme.Centered } };
    internal readonly Label _titleLabel = new() { Style = Theme.SectionTitle with { MaxLines = 1 } };

    protected Season? _season;

    /// <summary>The button with the price, and what is shown below it.</summary>
    private SceneObject _pay = null!;

    private Picture _picture = null!;

    /// <summary>Null for a card, whose background doesn't depend on the season.</summary>
    private RowFace? _face;

    public abstract void UpdateUI();

    public abstract void UI_ClickPayPack();

    public override void Show()
    {
        base.Show();
        UpdateUI();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CurrencyManager.Instance.OnCurrencyUpdate += OnCurrencyUpdate;
        WhenDestroyed(() => CurrencyManager.Instance.OnCurrencyUpdate -= OnCurrencyUpdate);
    }

    protected override void OnLocalizeEventHandler() => UpdateUI();

    /// <summary>Applies the colours and the picture of the season.</summary>
    protected void Dress(Season season, Action<Action<Sprite?>> picture)
    {
        var colors = Theme.Of(season.Game.Universe.MachineName);
        _face?.SetColors(colors, isLifted: true);
        Theme.Repaint(Owner, colors);
        _picture.Expect(picture);
    }

    /// <param name="lines">Shown below the title.</param>
    protected SceneObject Build(params SceneObject[] lines)
    {
        _targetHeight = (Height, Height);
        var (row, art, face, loader) = ListRow.Build(new SceneObject("Edge"), new SceneObject("Sign"), out var words, keptHeight: 0.4f);
        _picture = art;
        _face = face;
        loader.Active = false;
        words.Children.Add(Theme.Text(_titleLabel, "Title"));
        words.Children.AddRange(lines);
        words.Filling(Theme.GroupGap, Theme.GroupGap);
        return row.Sized(height: Height).With(this);
    }

    /// <summary>Creates the offer as one of the cards in the menu over a story.</summary>
    /// <param name="line">Shown below the title.</param>
    protected SceneObject BuildCard(SceneObject line)
    {
        _targetHeight = (PackCard.Offer.Height, PackCard.Offer.Height);
        _picture = new Picture();
        var card = PackCard.Template(PackCard.Offer, GetType().Name, _picture,
            Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), line),
            _packPriceLabel, UI_ClickPayPack, Theme.Text(_inStockLabel, "InStock"));
        _pay = card.Find("Inside/Foot/Pay")!;
        card.Find("Inside")!.Components.Add(new DragThrough());
        return card.With(this);
    }

    protected SceneObject PayButton() =>
        _pay = Theme.Button("PayOffer", UI_ClickPayPack, ButtonKind.Main, words: _packPriceLabel).Sized(height: Theme.SmallHeight);

    protected void SetPrice(Cost cost)
    {
        _packPriceLabel.Text = cost.GetPriceText();
        _inStockLabel.Text = cost.GetStockText();
    }

    protected void ShowPrice(bool isShown) => _pay.Active = isShown;

    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum currency, int amount) => UpdateUI();
}
