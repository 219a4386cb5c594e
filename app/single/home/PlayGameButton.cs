/*
 * Builds a button that starts inactive and transparent, and that stays on screen only while the
 * version check permits it. Template wires one PlayGameButton to the button's object, Show refuses
 * to reveal it when IsAllowed is false, and OnFrame withdraws it if that answer changes later.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button that opens the story from the home screen. Hidden if this version of the app is too old.</summary>
internal sealed class PlayGameButton : VantorUI
{
    private const float Width = 296, Height = 112, WordsSize = 40;

    internal bool _hideIfWrongVersion = true;

    private readonly CanvasGroup _group = new() { Alpha = 0, Interactable = false };

    private bool IsAllowed => Config.VersionOK || !_hideIfWrongVersion;

    public static SceneObject Template()
    {
        var play = new PlayGameButton();
        var words = new Label();
        var button = Theme.Button("Play", LaunchGame, ButtonKind.Primary, IconName.Play, words)
            .Localized("ACCUEIL_PLAY").Sized(height: Height).With(new PressedBy(Key.Enter));
        button.Get<LayoutElement>()!.MinWidth = Width;
        words.Style = words.Style with { MaxSize = WordsSize };
        button.Active = false;
        return button.With(play._group, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, play);
    }

    public static void LaunchGame() => Accueil.Instance?.LaunchGame();

    public override void Show()
    {
        if (!IsAllowed)
            return;
        base.Show();
        // The group is created with Interactable false, so this has to follow a successful Show.
        _group.Interactable = true;
    }

    protected override void OnFrame()
    {
        // With _hideIfWrongVersion set to false, IsAllowed is true whatever Config.VersionOK says,
        // so this never hides the button.
        if (IsAllowed || !IsShown)
            return;
        Hide();
        _group.Interactable = false;
    }
}
