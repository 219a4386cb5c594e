using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lies over the stage while a film is recorded.</summary>
internal sealed class FGUI_CameraRecord : VantorUI
{
    public static FGUI_CameraRecord? Instance => Services.Find<FGUI_CameraRecord>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
