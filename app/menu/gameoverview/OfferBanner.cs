using Corvelle.Engine;

namespace Corvelle;

/// <summary>An offer for a whole season. It takes a line of the list for itself.</summary>
internal abstract class OfferBanner : AIOVerticalScrollRectButtonItem
{
    private const float Height = 200;

    /// <summary>Beside the price of a card there is little room.</summary>
    protected static readonly TextStyle CardText = Theme.Small.InLines(2);

    internal readonly Label _packPriceLabel = new();

    /// <summary>On a card, where the page doesn't say it: how much she has of what it costs.</summary>
    internal readonly Label _inStockLabel = new() { Style = Theme.Small with { Alignment = Theme.Centered } };
    internal readonly Label _titleLabel = new() { Style = Theme.SectionTitle with { MaxLines = 1 } };

    protected Season? _season;

    /// <summary>The button with the price, and what stands below it.</summary>
    private SceneObject _pay = null!;

    private Picture _picture = null!;

    /// <summary>None for a card, which is always in the colours of the story.</summary>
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

    /// <summary>Gives it the colours and the picture of its season.</summary>
    protected void Dress(Season season, Action<Action<Sprite?>> picture)
    {
        var colors = Theme.Of(season.Game.Universe.MachineName);
        _face?.SetColors(colors, isLifted: true);
        Theme.Repaint(Owner, colors);
        _picture.Expect(picture);
    }

    /// <param name="lines">Below the title.</param>
    protected SceneObject Build(params SceneObject[] lines)
    {
        _targetHeight = (Height, Height);
        var (row, art, face, loader) = ListRow.Build(new SceneObject("Edge"), new SceneObject("Sign"), out var words, keptHeight: 0.4f);
        (_picture, _face, loader.Active) = (art, face, false);
        words.Children.Add(Theme.Text(_titleLabel, "Title"));
        words.Children.AddRange(lines);
        words.Filling(Theme.GroupGap, Theme.GroupGap);
        return row.Sized(height: Height).With(this);
    }

    /// <summary>The same as a card among others, over a story.</summary>
    /// <param name="line">Below the title.</param>
    protected SceneObject BuildCard(SceneObject line)
    {
        _targetHeight = (PackCard.Offer.Height, PackCard.Offer.Height);
        _picture = new Picture();
        var card = PackCard.Template(PackCard.Offer, GetType().Name, _picture, Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), line), _packPriceLabel, UI_ClickPayPack, Theme.Text(_inStockLabel, "InStock"));
        _pay = card.Find("Inside/Foot/Pay")!;
        card.Find("Inside")!.Components.Add(new DragThrough());
        return card.With(this);
    }

    protected SceneObject PayButton() => _pay = Theme.Button("PayOffer", UI_ClickPayPack, ButtonKind.Main, words: _packPriceLabel).Sized(height: Theme.SmallHeight);

    protected void SetPrice(Cost cost)
    {
        _packPriceLabel.Text = cost.GetPriceText();
        _inStockLabel.Text = cost.GetStockText();
    }

    protected void ShowPrice(bool isShown) => _pay.Active = isShown;

    private void OnCurrencyUpdate(Currencies.CurrencyTypeEnum currency, int amount) => UpdateUI();
}
