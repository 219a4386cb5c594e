/*
 * Shows icon, title and subtitle of the open settings page in a strip at the top. SetSubPage keeps
 * the page and UpdateUI reads from it, so a change of language can fill the labels again without a
 * new call from outside. Arrange places the strip at the start and after a change of
 * accessibility.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title of the settings page that is open.</summary>
internal sealed class AIOSettingsPageHeader : VantorComponent
{
    /// <summary>The height including the gap below the header.</summary>
    public const float Height = 160;

    /// <summary>
    /// The words start at 120, which leaves 32 beside the icon of 88.
    /// </summary>
    private const float Top = 32, IconSize = 88, WordsFrom = 120;

    private readonly Icon _icon = new() { Size = 76, Color = Theme.Saltlight.Accent };
    private readonly Label _titleLabel = new() { Style = Theme.PageTitle with { MaxLines = 1, Wrap = false } };
    private readonly Label _subtitleLabel = new()
    {
        Style = Theme.Body with { Color = Theme.SecondaryTextColor, MaxLines = 1, AutoSize = true, MaxSize = 32, MinSize = 22, Wrap = false },
    };
    private AIOSettingsSubPage? _subPage;

    public void SetSubPage(AIOSettingsSubPage page)
    {
        _subPage = page;
        UpdateUI();
    }

    public void UpdateUI()
    {
        // A change of language can arrive before a page is set.
        if (_subPage == null)
            return;
        _icon.Name = _subPage.Icon;
        _titleLabel.Text = _subPage.DisplayTitle;
        _subtitleLabel.Text = _subPage.DisplaySubTitle;
    }

    public SceneObject Build()
    {
        var words = Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), Theme.Text(_subtitleLabel, "Subtitle")).Filling(left: WordsFrom);
        return new SceneObject("Header")
        {
            Components = { this },
            Children = { new SceneObject("Icon") { Components = { _icon } }.At(0, 20, IconSize, IconSize), words },
        };
    }

    protected override void OnCreate() => Arrange();

    protected override void OnLocalizeEventHandler() => UpdateUI();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange()
    {
        // The negative width is relative to the parent and leaves the margin free on both sides;
        // the offset moves the header below the navigation bar.
        Owner.AtEdge(Edge.Top, new(-2 * PageMargins.Side, Height), new(0, -AIONavBar.Height - Top));
    }
}
