/*
 * Binds the shared dropdown control to Accessibility.TypeWriterSpeedMode. The position of a name
 * in the translated text, counted from 0, is the value that gets stored.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>How fast a line appears.</summary>
internal sealed class AccessibilityTypeWriterSpeedDropdownButton : AccessibilityDropdownButton
{
    protected override string OptionsKey => "ACCESSIBILITY_TW_OPTIONS";

    protected override int Mode { get => Accessibility.Instance.TypeWriterSpeedMode; set => Accessibility.Instance.TypeWriterSpeedMode = value; }

    public static SceneObject Template() => Build(new AccessibilityTypeWriterSpeedDropdownButton());
}
