using Corvelle.Engine;

namespace Corvelle;

/// <summary>The stage of the reading scene: its camera, and who sets it.</summary>
internal static class StageTemplate
{
    /// <summary>In a tall window the stage ends, and the page with the words begins, at this part of the height.</summary>
    public const float Foot = 0.456f;

    /// <summary>Half the height that the camera sees at first: 19.6 by 11 units.</summary>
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
