/*
 * Shows four translated blocks of credits in one card. Template creates the page and calls its own
 * Build, which places the labels in the order of the list, and Show resets the scroll position
 * before the page appears.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page with the credits.</summary>
internal sealed class AIOSettingsCreditsSubPage : AIOSettingsSubPage
{
    internal readonly Label _studioLabel = Words();
    internal readonly Label _praxonInternationalLabel = Words();
    internal readonly Label _praxonMobileGamesLabel = Words();
    internal readonly Label _praxonSupportTeamsLabel = Words();

    public static SceneObject Template() => new AIOSettingsCreditsSubPage
    {
        _id = "credits",
        _titleKey = "SETTINGS_CREDITS",
        _subtitleKey = "SETTINGS_CREDITS_DESC",
        _icon = IconName.Heart,
    }.Build();

    public override void Show()
    {
        // Otherwise the page could open where the reader had scrolled to on the last visit.
        ResetScrollViewPosition();
        base.Show();
    }

    public void ResetScrollViewPosition() => SetScrollRectNormalizedPosition(1);

    /// <summary>
    /// Makes a new label per call, because a label belongs to one place in the tree and the page
    /// needs four.
    /// </summary>
    private static Label Words() => new() { Style = Theme.Body with { Size = 34, LineSpacing = 50 } };

    private SceneObject Build()
    {
        var texts = TextCard();
        texts.Children.AddRange(
        [
            Theme.Text(_studioLabel).Localized("CREDITS_CONTENT_VANTOR"),
            Theme.Text(_praxonInternationalLabel).Localized("CREDITS_CONTENT_PRAXON_INTERNATIONAL"),
            Theme.Text(_praxonMobileGamesLabel).Localized("CREDITS_CONTENT_PRAXON_MOBILE_GAMES"),
            Theme.Text(_praxonSupportTeamsLabel).Localized("CREDITS_CONTENT_PRAXON_SUPPORT_TEAMS"),
        ]);
        return Build(this, Card(texts));
    }
}
