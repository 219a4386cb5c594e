using Corvelle.Engine;

namespace Corvelle;

/// <summary>When the heroine's portrait is shown in a story: always, only at choices, or never.</summary>
internal sealed class AccessibilityAvatarDisplayDropdownButton : AccessibilityDropdownButton
{
    protected override string OptionsKey => "AVATAR_DISPLAY_OPTIONS";

    protected override int Mode { get => Accessibility.Instance.AvatarDisplayMode; set => Accessibility.Instance.AvatarDisplayMode = value; }

    public static SceneObject Template() => Build(new AccessibilityAvatarDisplayDropdownButton());
}
