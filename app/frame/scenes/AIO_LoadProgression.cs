using Corvelle.Engine;

namespace Corvelle;

/// <summary>Brings the home of the multi-story app to life once the app is ready.</summary>
internal sealed class AIO_LoadProgression : VantorComponent
{
    public static AIO_LoadProgression? Instance => Services.Find<AIO_LoadProgression>();

    /// <summary>The first menu is open.</summary>
    public bool IsDoneInitializing { get; private set; }

    protected override void OnCreate() => Services.Set(this);

    protected override void OnFirstFrame() => StartRoutine(nameof(Open), Open());

    protected override void OnDestroy() => Services.Remove(this);

    private IEnumerator<Wait> Open()
    {
        var loading = LoadingManager.Instance;
        if (loading.GetLoadingType() != LoadingManager.LoadingType.Loading)
        {
            loading.SetLoadingType(LoadingManager.LoadingType.Loading);
            loading.ClearLoading();
        }
        loading.StartLoading();
        yield return Wait.Until(() => VantorPlatformMain.Instance is { IsInit: true });
        NavigationService.Instance.Reset();
        loading.StopLoading();
        loading.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        IsDoneInitializing = true;
    }
}
