using Corvelle.Engine;

namespace Corvelle;

/// <summary>Between two scenes of a story, dims the last place until only its source of light is left, then fades in the next one.</summary>
internal sealed class UI_TransitionScene : VantorUI, ISingleton<UI_TransitionScene>
{
    internal required StoryPlace _place;

    public static UI_TransitionScene? Instance => Services.Find<UI_TransitionScene>();

    public static SceneObject Template()
    {
        var place = StoryPlace.Template(out var behind, hasWords: false);
        return Cover.Build(new UI_TransitionScene { _place = behind }, ZOrder.Transition, Theme.Palette.Background, isOpen: false, place);
    }

    public override void Show()
    {
        base.Show();
        _place.TakeFromStage(fades: false);
        _place.TurnDown();
    }

    /// <summary>Call when the next scene is loaded.</summary>
    public async Coroutine TurnUp()
    {
        _place.TakeFromStage(fades: true);
        _place.TurnUp();
        await Wait.Seconds(StoryPlace.Breath);
    }
}
