using Corvelle.Engine;

namespace Corvelle;

/// <summary>While it is on stage, the picture looks as if it was being filmed.</summary>
internal sealed class ForegroundCameraRecord : ForegroundInstance
{
    public static SceneObject Template() => new("camera") { Components = { new ForegroundCameraRecord() } };

    protected override void OnFirstFrame() => FGUI_CameraRecord.Instance?.Show();

    protected override void OnDestroy()
    {
        if (FGUI_CameraRecord.Instance is { IsShown: true } overlay)
            overlay.Hide();
    }
}
