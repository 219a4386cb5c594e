using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the scenes of a story while something loads.</summary>
internal sealed class AIOLoadingGame : VantorUI, ISingleton<AIOLoadingGame>
{
    public static AIOLoadingGame? Instance => Services.Find<AIOLoadingGame>();

    /// <param name="patience">Frames that pass before it is seen: most answers come sooner.</param>
    public static SceneObject Template(int patience = 0) => Cover.Build(new AIOLoadingGame { _frameToDelayShow = patience }, ZOrder.Loading, Theme.Palette.Background, isOpen: false, Cover.Spinner());
}
