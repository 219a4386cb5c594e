/*
 * Stages one line in two phases, using controllers that are shared singletons. LoadScenery gives
 * them the row's parameters, and LaunchScenery later starts what they hold. Launch receives no
 * row, so LoadScenery has to come first with the same one.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Puts the pictures, figures, sounds and effects of a line on the stage.</summary>
internal sealed partial class HistoireGoogleFU
{
    /// <summary>Ends when all pictures of the stage are loaded or known to be missing. Sounds aren't awaited.</summary>
    public static async Coroutine WaitForSceneryAssetsLoading()
    {
        // The three waits run in turn but cost no more than the slowest load, since loading goes
        // on meanwhile.
        await Wait.Until(static () => BackgroundsController.Instance.isAllLoaded);
        await Wait.Until(static () => ForegroundsController.Instance.isAllLoaded);
        await Wait.Until(static () => CharactersController.Instance.isAllLoaded);
    }

    internal static async Coroutine LoadScenery(HistoireDBRow row)
    {
        // Everything is loaded in parallel.
        var characters = CharactersController.Instance;
        // Only a null _PNJSPEAKING falls back to _PNJ_BASE.
        var figures = characters.StartRoutine(nameof(LoadScenery), row._PNJSPEAKING is { } speakers
            ? characters.LoadCharacters(row.GetCharactersParameters(), speakers)
            : characters.LoadCharacters(row.GetCharactersParameters(), row._PNJ_BASE));
        BackgroundsController.Instance.CharactersController = characters;
        BackgroundsController.Instance.LoadBackgrounds(row.GetBackgroundsParameters());
        ForegroundsController.Instance.LoadForegrounds(row.GetForegroundsParameters());
        SoundsController.Instance.StartRoutine(SoundsController.Instance.LoadSounds(row.GetSoundsParameters()));
        // Only the figures are awaited. Backgrounds and foregrounds may still be loading when this
        // ends, so a caller that needs them must also await WaitForSceneryAssetsLoading.
        await Wait.For(figures);
    }

    internal static void LaunchScenery(HistoireDBRow row)
    {
        if (row._VIBRATIONIMAGE)
            Camera.Main?.Owner.Get<CameraShake>()?.Shake(1);
        if (row._VIBRATIONTEL)
            SpriteController.Vibrate();
        MoveCamera(row);
        if (row._LOOKS != "")
            LooksController.Instance.Load(row._LOOKS);
        CharactersController.Instance.Launch();
        BackgroundsController.Instance.Launch();
        ForegroundsController.Instance.Launch();
        SoundsController.Instance.Launch();
        FXController.Instance.LoadEffects(row._FX);
    }

    private static void MoveCamera(HistoireDBRow row)
    {
        if (CameraFX.GetInstance() is not { } camera)
            return;
        // An empty zoom leaves the camera's size and flag untouched.
        if (row._CAMERA_ZOOM != "")
        {
            camera.orthographicSize = MathAndConversions.FloatParse(row._CAMERA_ZOOM);
            camera.MustZoom = true;
        }
        // "120|-40" gives x = 120 and y = -40, and further parts are ignored. An empty text splits
        // into a single part, so the camera isn't moved.
        if (row._CAMERA_TRANSLATE.Split('|') is [var x, var y, ..])
        {
            camera.TranslateFinish = new(MathAndConversions.FloatParse(x), MathAndConversions.FloatParse(y));
            camera.MustTranslate = true;
        }
    }
}
