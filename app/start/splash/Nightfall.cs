using Corvelle.Engine;

namespace Corvelle;

/// <summary>Dims the splash when it ends, so that the next scene comes out of the dark.</summary>
internal sealed class Nightfall : VantorUI
{
    public static SceneObject Template() => Cover.Build(new Nightfall(), ZOrder.Transition, Theme.Saltlight.Background, isOpen: false);

    public override void ManualStop() => Show();
}
