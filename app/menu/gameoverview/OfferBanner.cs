using Corvelle.Engine;

namespace Corvelle;

/// <summary>An offer for a whole season. It takes a line of the list for itself.</summary>
internal abstract class OfferBanner : AIOVerticalScrollRectButtonItem
{
    private const float Height = 200;

    internal readonly Label _packPriceLabel = new();
    internal readonly Label _titleLabel = new() { Style = Look.SectionTitle with { MaxLines = 1 } };

    protected Season? _season;
    private Picture _picture = null!;
    private RowFace _face = null!;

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
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler() => UpdateUI();

    protected static string Translate(string key) => i18n.GetInstance().getTranslation(key);

    /// <summary>Gives it the colours and the picture of its season.</summary>
    protected void Dress(Season season, Action<Action<Sprite?>> picture)
    {
        var colors = Look.Of(season.Game.Universe.MachineName);
        _face.SetColors(colors, isLifted: true);
        Look.Repaint(Owner, colors);
        _picture.Expect(picture);
    }

    /// <param name="lines">Below the title.</param>
    protected SceneObject Build(params SceneObject[] lines)
    {
        _targetHeight = (Height, Height);
        var (row, art, face, loader) = ListRow.Build(new SceneObject("Edge"), new SceneObject("Sign"), out var words, keptHeight: 0.4f);
        (_picture, _face, loader.Active) = (art, face, false);
        words.Children.Add(Look.Words(_titleLabel, "Title"));
        words.Children.AddRange(lines);
        words.Filling(Look.Groups, Look.Groups);
        row.Sized(height: Height).Components.Add(this);
        return row;
    }

    protected SceneObject PayButton() => Look.Button("PayOffer", UI_ClickPayPack, ButtonKind.Main, words: _packPriceLabel).Sized(height: Look.SmallHeight);
}
