using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page of the settings. It registers with the <see cref="AIOSettingsPage"/>, which opens it by name.</summary>
internal class AIOSettingsSubPage : NamedPage<AIOSettingsSubPage>
{
    internal required string _titleKey;
    internal required string _subtitleKey;
    internal required IconName _icon;

    /// <summary>The page needs its whole width for cards, so there is no room for the picture.</summary>
    internal bool _isWide;

    protected AIOSettingsPage? _settingsPage;

    public IconName Icon => _icon;

    public string DisplayTitle => _titleKey == "" ? "Title not found" : i18n.Translate(_titleKey);

    public string DisplaySubTitle => _subtitleKey == "" ? "Subtitle not found" : i18n.Translate(_subtitleKey);

    public override void Show()
    {
        if (_settingsPage is { } settings)
        {
            if (settings is { IsShown: false } && settings != this)
                settings.Show();
            settings.SetHeaderWithPage(this);
        }
        base.Show();
    }

    /// <summary>Gives the visible rows two alternating colours.</summary>
    public void UpdateButtonsBackground()
    {
        int row = 0;
        foreach (var button in Owner.GetBelow<AIOSettingsSubPageButton>(inactive: true).Where(static button => button.Owner.Active))
            button.SetBackgroundColor(row++ % 2);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateButtonsBackground();
        Arrange();
    }

    protected override void OnFirstFrame()
    {
        _settingsPage = AIOSettingsPage.Instance;
        _settingsPage?.RegisterPage(this);
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    /// <summary>Places the list below the header.</summary>
    protected virtual void Arrange() => _verticalScrollRect?.Rect.Fill(top: AIONavBar.Height + AIOSettingsPageHeader.Height);

    /// <param name="cards">Each card is half as wide as the page, or as wide as the page in portrait.</param>
    protected static SceneObject Build(AIOSettingsSubPage page, params SceneObject[] cards)
    {
        var column = new SceneObject("Cards")
        {
            Components =
            {
                new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap, LineSpacing = Theme.CardGap, Widths = ChildSize.Preferred },
                new ListColumns(),
            },
        };
        column.Children.AddRange(cards);
        var list = AIOVerticalScrollRect.Template("List", column);
        page._verticalScrollRect = list.Get<AIOVerticalScrollRect>();
        var built = Build(page, page.GetType().Name, list);
        built.Components.Remove(page.Ground!);          // the background of the AIOSettingsPage is visible instead
        return built;
    }

    /// <summary>The part of a <see cref="Card"/> that contains texts.</summary>
    protected static SceneObject TextCard() =>
        Theme.Column("Texts", Theme.GroupGap).Arranged(padding: new(Theme.GroupGap))
            .With(new Picture { Color = Theme.Saltlight.Paper, CatchesPointer = false });

    /// <summary>Creates a card with round corners from several rows.</summary>
    protected static SceneObject Card(params SceneObject[] rows)
    {
        var inside = Theme.Column("Rows", 0, rows).With(new Mask { Corner = Theme.CardCorner });
        return Theme.Column("Card", 0, inside).With(new LayoutElement { FlexibleWidth = 0 }, OuterEffect.Shadow(Theme.CardCorner));
    }
}
