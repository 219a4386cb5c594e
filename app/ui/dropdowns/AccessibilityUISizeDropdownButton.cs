/*
 * Binds the shared dropdown control to Accessibility.UISizeMode. The position of a name in the
 * translated text, counted from 0, is the value that gets stored.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>How large the interface is.</summary>
internal sealed class AccessibilityUISizeDropdownButton : AccessibilityDropdownButton
{
    protected override string OptionsKey => "ACCESSIBILITY_UI_OPTIONS";

    protected override int Mode { get => Accessibility.Instance.UISizeMode; set => Accessibility.Instance.UISizeMode = value; }

    public static SceneObject Template() => Build(new AccessibilityUISizeDropdownButton());
}
