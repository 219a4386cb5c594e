using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the scenes of a story while something loads.</summary>
internal sealed class AIOLoadingGame : VantorUI, ISingleton<AIOLoadingGame>
{
    public static AIOLoadingGame? Instance => Services.Find<AIOLoadingGame>();

    /// <param name="patience">Frames to wait before the cover is shown, because most requests are faster.</param>
    public static SceneObject Template(int patience = 0) =>
        Cover.Build(new AIOLoadingGame { _frameToDelayShow = patience }, ZOrder.Loading, Theme.Palette.Background, isOpen: false, Cover.Spinner());
}
