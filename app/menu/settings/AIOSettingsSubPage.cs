using Corvelle.Engine;

namespace Corvelle;

/// <summary>One page of the settings. It finds the others through the <see cref="AIOSettingsPage"/>, with which it registers.</summary>
internal class AIOSettingsSubPage : NamedPage<AIOSettingsSubPage>
{
    internal required string _titleKey;
    internal required string _subtitleKey;
    internal required IconName _icon;

    /// <summary>Its cards need the whole width.</summary>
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

    /// <summary>Two colours take turns, whichever rows are there.</summary>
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

    /// <summary>The list begins below the header.</summary>
    protected virtual void Arrange() => _verticalScrollRect?.Rect.Fill(top: AIONavBar.Height + AIOSettingsPageHeader.Height);

    /// <param name="cards">Half as wide as the page each, and wider in a tall window.</param>
    protected static SceneObject Build(AIOSettingsSubPage page, params SceneObject[] cards)
    {
        var column = new SceneObject("Cards")
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap, LineSpacing = Theme.CardGap, Widths = ChildSize.Preferred }, new ListColumns() },
        };
        column.Children.AddRange(cards);
        var list = AIOVerticalScrollRect.Template("List", column);
        page._verticalScrollRect = list.Get<AIOVerticalScrollRect>();
        var built = Build(page, page.GetType().Name, list);
        built.Components.Remove(page.Ground!);          // the settings' own is seen behind it
        return built;
    }

    /// <summary>A part of a card for texts.</summary>
    protected static SceneObject TextCard() =>
        Theme.Column("Texts", Theme.GroupGap).Arranged(padding: new(Theme.GroupGap)).With(new Picture { Color = Theme.Saltlight.Paper, CatchesPointer = false });

    /// <summary>Rows of two colours with common corners.</summary>
    protected static SceneObject Card(params SceneObject[] rows)
    {
        var inside = Theme.Column("Rows", 0, rows).With(new Mask { Corner = Theme.CardCorner });
        return Theme.Column("Card", 0, inside).With(new LayoutElement { FlexibleWidth = 0 }, OuterEffect.Shadow(Theme.CardCorner));
    }
}
