using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the change from one screen of a story to the next.</summary>
internal sealed class UI_TransitionScene : VantorUI, IOnly<UI_TransitionScene>
{
    public static UI_TransitionScene? Instance => Services.Find<UI_TransitionScene>();

    public static SceneObject Template() => Cover.Build(new UI_TransitionScene(), Order.Transition, Look.Here.Night, isOpen: false);
}
