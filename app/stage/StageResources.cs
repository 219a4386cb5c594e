using Corvelle.Engine;

namespace Corvelle;

/// <summary>Registers the templates of the stage that are built in code, so that they are found by name like those in files.</summary>
internal static class StageResources
{
    public static void Register()
    {
        Stage.Layers = LayerSorting.All;
        Stage.Foot = StageTemplate.Foot;
        Resources.Instance.Register(SpriteMaterial.Path, static () => new SpriteMaterial());
        Register("empty", static () => new SceneObject("empty"));
        Register("background", BackgroundInstance.SharpTemplate);
        Register("backgroundBlur", BackgroundInstance.BlurredTemplate);
        Register("secretscene", BackgroundInstance.WonPictureTemplate);
        Register("fg/camera", ForegroundCameraRecord.Template);
        Register("sound", SoundInstance.Template);
        foreach (var (name, make) in EffectTemplates.All)
            Register($"Scenery/FX/{name}", make);
    }

    private static void Register(string path, Func<SceneObject> make) => Resources.Instance.Register(path, () => new Template(make));
}
