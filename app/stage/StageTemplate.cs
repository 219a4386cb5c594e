using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the stage of the reading scene: its camera, and the controllers of everything that is shown or played on it.</summary>
internal static class StageTemplate
{
    /// <summary>Position of the stage's lower edge in a portrait window, relative to the window's height. The page with the text is below it.</summary>
    public const float Foot = 0.456f;

    /// <summary>Half the height that is visible at first. The camera shows 19.6 by 11 units then.</summary>
    private const float HalfHeight = 5.5f;

    public static SceneObject Build()
    {
        var transition = EffectTemplates.Transition();
        return new SceneObject("Stage")
        {
            Children =
            {
                new SceneObject("MainCamera") { Components = { new Camera { HalfHeight = HalfHeight }, new CameraFX(), new CameraShake() } },
                Holder(new LooksController()), Holder(new BackgroundsController()), Holder(new CharactersController()),
                Holder(new ForegroundsController()), Holder(new SoundsController()), Holder(new FXController { _transition = transition }), transition,
            },
        };
    }

    private static SceneObject Holder(VantorComponent controller) => new(controller.GetType().Name) { Components = { controller } };
}
