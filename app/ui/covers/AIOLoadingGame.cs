using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the scenes of a story while something loads.</summary>
internal sealed class AIOLoadingGame : VantorUI, IOnly<AIOLoadingGame>
{
    public static AIOLoadingGame? Instance => Services.Find<AIOLoadingGame>();

    public static SceneObject Template() => Cover.Build(new AIOLoadingGame(), Order.Loading, Look.Here.Night, isOpen: false, Cover.Spinner());
}
