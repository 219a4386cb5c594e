using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the reader what she allows, and lets her change it.</summary>
internal sealed class AIOPrivacySettingsPage : ConsentPage, ISingleton<AIOPrivacySettingsPage>
{
    public static AIOPrivacySettingsPage? Instance => Services.Find<AIOPrivacySettingsPage>();

    public static SceneObject Template() =>
        new AIOPrivacySettingsPage().Build(Theme.Button("Back", static () => NavigationService.Instance.GoBack()).Localized("BACK"));
}
