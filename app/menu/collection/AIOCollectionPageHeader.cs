/*
 * Shows one of three headings, depending on the page given to SetSubPage: the collection's title
 * without a universe, the logo for a universe, or the universe's name with game and season.
 * AIOCollectionPage passes each page on as it opens. The header listens to that page's scroll view
 * and moves itself by the scrolled distance, so it seems to be part of the list.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title of the open level of the collection. It scrolls with the list.</summary>
internal sealed class AIOCollectionPageHeader : VantorComponent
{
    private const float Top = 32, SignSize = 36;

    internal readonly AIOUniverseLogo _universeLogoBig = AIOUniverseLogo.Template(AIOUniverseLogo.LogoType.Colored, 1).Get<AIOUniverseLogo>()!;
    internal readonly Label _mainPageLabel = new() { Style = Theme.PageTitle with { MaxLines = 1 } };
    internal readonly Label _universeLabel = new() { Style = Theme.CardTitle with { MaxLines = 1 } };
    internal readonly Label _seasonTitleLabel = new() { Style = Theme.PageTitle with { MaxLines = 1 } };
    internal readonly Label _seasonIndexLabel = new() { Style = Theme.Subtitle with { Color = Theme.SecondaryTextColor } };

    private readonly Picture _sign = new() { CatchesPointer = false };
    private AIOCollectionSubPage? _subPage;

    /// <summary>The distance between the top of a page and its list.</summary>
    public static float Below(AIOCollectionSubPage page) => AIONavBar.Height + page.ID switch
    {
        AIOCollectionPage.UniversePage => 216,
        AIOCollectionPage.SeasonPage => 192,
        _ => 152,
    };

    public void SetSubPage(AIOCollectionSubPage page)
    {
        // Unsubscribes first, so that the list of the previous page no longer moves the header. If
        // the same page is set again, it still has just one subscription.
        _subPage?.CurrentScrollRect?.onValueChanged -= Follow;
        _subPage = page;
        page.CurrentScrollRect?.onValueChanged += Follow;
        // The new list may already be scrolled, so the position is set without waiting for a
        // scroll event.
        Follow();
        UpdateUI();
    }

    public void UpdateUI()
    {
        var (universe, season) = (_subPage?.Universe, _subPage?.Season);
        bool isUniverse = universe != null && season == null;
        _universeLogoBig.Owner.Active = isUniverse;
        if (isUniverse)
            _universeLogoBig.SetUniverse(universe);
        _mainPageLabel.Owner.Active = universe == null;
        // Switches the parent of the universe's name, the row built below, so that the sign
        // disappears with it. Build must therefore have run before.
        _universeLabel.Owner.Parent!.Active = _seasonTitleLabel.Owner.Active = _seasonIndexLabel.Owner.Active = season != null;
        if (season != null)
        {
            // A season implies a universe here, because the season page sets both together.
            _sign.Color = Theme.Of(universe!.MachineName).Accent;
            universe.Assets?.SetAsyncSpriteTextImageShort(_sign, null);
        }
        OnLocalizeEventHandler();
    }

    public SceneObject Build() => new("Header")
    {
        Components = { this },
        Children =
        {
            Theme.Text(_mainPageLabel, "Title").At(0, 0, 1130, 76),
            _universeLogoBig.Owner.At(0, 20, 1130, 112),
            Theme.Row("Universe", Theme.TinyGap,
                new SceneObject("Sign") { Components = { _sign } }.Sized(SignSize, SignSize), Theme.Text(_universeLabel, "Name")).At(0, -10, 1130, 44),
            Theme.Row("Season", Theme.GroupGap, Theme.Text(_seasonTitleLabel, "Game"), Theme.Text(_seasonIndexLabel, "Index")).At(0, 40, 1130, 76),
        },
    };

    protected override void OnCreate() => Follow();

    /// <summary>
    /// Also called by UpdateUI. The texts of a season are left alone on the other levels, where
    /// their labels are inactive.
    /// </summary>
    protected override void OnLocalizeEventHandler()
    {
        _mainPageLabel.Text = i18n.Translate("AIO_COLLECTION_TITLE");
        if (_subPage?.Season is not { } season)
            return;
        _universeLabel.Text = season.Game.Universe.DisplayName;
        _seasonTitleLabel.Text = season.Game.DisplayName;
        _seasonIndexLabel.Text = season.DisplayName;
    }

    /// <summary>
    /// The side margin is read again, just as the pages arrange their lists again on this event.
    /// </summary>
    protected override void OnAccessibilityChangeEventHandler() => Follow();

    /// <summary>
    /// With 100 scrolled, the header is at the bar's height + 32 - 100, so 68 above the bar's lower
    /// edge. Without a page or scroll view the distance counts as 0.
    /// </summary>
    private void Follow() => Owner.At(PageMargins.Side, AIONavBar.Height + Top - (_subPage?.CurrentScrollRect?.Scrolled ?? 0), 0, 0);
}
