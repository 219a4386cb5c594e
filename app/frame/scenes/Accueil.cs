using Corvelle.Engine;

namespace Corvelle;

/// <summary>The home of an app with one game.</summary>
internal sealed class Accueil : VantorComponent
{
    /// <summary>Covers the home until the app is ready.</summary>
    internal VantorUI? _startAppLoadingUI;

    public static Accueil? Instance => Services.Find<Accueil>();

    protected override void OnCreate() => Services.Set(this);

    protected override void OnFirstFrame() => StartRoutine(Open());

    protected override void OnDestroy() => Services.Remove(this);

    private IEnumerator<Wait> Open()
    {
        yield return Wait.Until(() => VantorPlatformMain.Instance is { IsInit: true });
        ManualStart();
        _startAppLoadingUI?.Hide();
    }
}
