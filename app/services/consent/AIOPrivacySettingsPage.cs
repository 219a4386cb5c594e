using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings page on which the reader can change her consent.</summary>
internal sealed class AIOPrivacySettingsPage : ConsentPage, ISingleton<AIOPrivacySettingsPage>
{
    public static AIOPrivacySettingsPage? Instance => Services.Find<AIOPrivacySettingsPage>();

    public static SceneObject Template() =>
        new AIOPrivacySettingsPage().Build(Theme.Button("Back", static () => NavigationService.Instance.GoBack()).Localized("BACK"));
}
