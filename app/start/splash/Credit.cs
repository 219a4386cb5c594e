/*
 * Fills the credit texts in the current language and shows or hides the splash's logo, episode
 * name and text container together.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says in the splash whose idea the story was.</summary>
internal sealed class Credit : VantorComponent
{
    internal Label? _ideaFromLabel;

    /// <summary>Its text is set, but it is always hidden.</summary>
    internal required Label _authorsLabel;

    internal VantorUI? _uiLogo;
    internal VantorUI? _uiEpisodeName;
    internal VantorUI? _uiTextContainer;
    internal LayoutGroupContainerResizerProcessScript? _layoutGroupResizer;

    public override void ManualStart()
    {
        // Comes first so that the texts are set before the resizer is launched on the layout.
        OnLocalizeEventHandler();
        _authorsLabel.Owner.Active = false;
        _layoutGroupResizer?.LaunchProcess();
        _uiLogo?.Show();
        _uiEpisodeName?.Show();
        _uiTextContainer?.Show();
    }

    public override void ManualStop()
    {
        _uiLogo?.Hide();
        _uiEpisodeName?.Hide();
        _uiTextContainer?.Hide();
    }

    protected override void OnLocalizeEventHandler()
    {
        _ideaFromLabel?.Text = Line("CREDIT_IDEE_ORIGINALE");
        _authorsLabel.Text = Line("CREDIT_AUTEURS");
    }

    /// <summary>
    /// Puts the author's name in bold on a line of its own: "Idea: {X}" becomes "Idea: ", a line
    /// break and the name. A text without {X} stays unchanged.
    /// </summary>
    private static string Line(string key) =>
        i18n.Translate(key).Replace("{X}", $"\n<b>{ConfigSettings.Settings.splashscreenCredits.gameAuthorName}</b>");
}
