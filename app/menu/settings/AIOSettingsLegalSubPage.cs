/*
 * Shows the text about privacy and a row that opens the page for consent.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page about privacy, with a button to change the consent.</summary>
internal sealed class AIOSettingsLegalSubPage : AIOSettingsSubPage
{
    public static SceneObject Template()
    {
        var page = new AIOSettingsLegalSubPage { _id = "legal", _titleKey = "SETTINGS_LEGAL", _subtitleKey = "SETTINGS_LEGAL_DESC", _icon = IconName.Shield };
        var text = TextCard();
        text.Children.Add(Theme.Text("", Theme.Body).Localized("GDPR_MORE_TEXT"));
        // _onClick has to be set before Template, which adds a button only to a row that has an
        // action or a linked page.
        var choice = new AIOSettingsSubPageButton { _onClick = UIClick_OpenLegalAndPrivacyPage };
        choice._icon.Name = IconName.Options;
        var row = AIOSettingsSubPageButton.Template(choice);
        // The label gets its owner when Template builds the row, so the key is set afterwards.
        choice._titleLabel.Owner.Localized("SETTINGS_LEGAL_BUTTON");
        return Build(page, Card(text, row));
    }

    public static void UIClick_OpenLegalAndPrivacyPage() => AIOPrivacySettingsPage.Instance?.Show(ConsentPage.SourceDisplay.SETTINGS);
}
