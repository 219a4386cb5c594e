/*
 * Sets up the start scene in two stages. Build supplies the first picture and a bare component,
 * whose first frame starts the Begin routine. Begin waits for the end of that frame, then adds the
 * settings, the platform object and the screens to the active scene, in that order. Credits
 * assembles the logo, the texts and, outside the multi-story app, the episode name, and hands
 * their screens to one Credit component.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The first scene: shows the splash screen and the credits, and starts the app meanwhile.</summary>
internal sealed class Splash : Component
{
    public const string Name = "0_Splash";

    private const float CreditHeight = 80, NameHeight = 72;

    public static SceneObject[] Build() => [FirstPicture.Template(), new SceneObject(nameof(Splash)) { Components = { new Splash() } }];

    protected override void OnFirstFrame() => StartRoutine(Begin());

    /// <summary>All else waits until the first picture is on the screen.</summary>
    private static async Coroutine Begin()
    {
        await Wait.EndOfFrame;
        Scenes.Active.Add(ConfigSettings.Template());    // first, so that the game server is asked before anything waits for its answer
        Scenes.Active.Add(VantorPlatformMain.Template());
        Scenes.Active.Add(Screens());
    }

    private static SceneObject Screens()
    {
        var screens = AppScenes.Root("Canvas", ground: null,
            Credits(), Nightfall.Template(), UI_InterfaceBackground.Template(), UI_InternetCheck.Template(), UI_Alert.Template());
        // One collection is passed both to With and to the scene switch, so the two must go on
        // sharing this instance.
        var all = new VantorComponentCollection();
        return screens.With(all, new AutoSwitchScene { _startDelay = 0.75f, _stopDelay = 0.25f, _componentScriptForAnimation = all });
    }

    public static SceneObject Credits()
    {
        // The labels are made first because each is used twice: placed in the text block and given
        // to Credit.
        var idea = new Label { Style = Theme.Note };
        var authors = new Label { Style = Theme.Note };
        // The logo takes x 0 to 48 and the texts start at 72, which leaves a gap of 24.
        var (logo, logoScreen) = Fading("Logo", Theme.Image(IconName.Lamp, 48, Theme.Saltlight.Accent).At(0, 0, 48, CreditHeight));
        var (text, textScreen) = Fading("Words",
            Theme.Text(idea, "Idea").At(72, 0, 900, CreditHeight),
            Theme.Text(authors, "Authors").At(72, 0, 900, CreditHeight));
        var credit = new Credit { _ideaFromLabel = idea, _authorsLabel = authors, _uiLogo = logoScreen, _uiTextContainer = textScreen };
        var credits = new SceneObject(nameof(Credit)) { Components = { credit }, Children = { logo, text } };
        if (!ConfigSettings.Settings.aioBuild)   // in the multi-story app its name is part of the splash screen
        {
            // The name starts at y -72 and is 72 high, so it ends at 0, where the logo and texts
            // begin.
            var name = Theme.Text("", Theme.SectionTitle).At(0, -NameHeight, 900, NameHeight).With(new GetEpisodeName());
            var (episode, episodeScreen) = Fading("EpisodeName", name);
            credits.Children.Add(episode);
            credit._uiEpisodeName = episodeScreen;
        }
        return credits.FromPoint(new(0), new(1000, CreditHeight), new(Theme.Margin, Theme.SectionGap));
    }

    private static (SceneObject, VantorUI) Fading(string name, params SceneObject[] content)
    {
        // Returned along with the object, because Credit needs the screen while the tree needs the
        // object. The group starts at alpha 0, so the content is invisible until that is raised.
        var screen = new VantorUI();
        var item = new SceneObject(name)
        {
            Components = { new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, screen },
        }.Filling();
        item.Children.AddRange(content);
        return (item, screen);
    }
}
