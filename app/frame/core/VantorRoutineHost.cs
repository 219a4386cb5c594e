using Corvelle.Engine;

namespace Corvelle;

/// <summary>Runs the routines that must outlive a scene, or the component that started them.</summary>
internal sealed class VantorRoutineHost : VantorComponent
{
    /// <summary>Made at its first use; none when the program is ending.</summary>
    public static VantorRoutineHost? Instance
    {
        get
        {
            if (Services.Find<VantorRoutineHost>() is { } living)
                return living;
            if (Host.Current.IsQuitting)
                return null;
            var host = new VantorRoutineHost();
            Services.Set(host);
            new SceneObject(nameof(VantorRoutineHost)) { Components = { host } }.SurviveLoads();
            return host;
        }
    }

    /// <returns>None when the program is ending: then nothing has run.</returns>
    public static Routine? Start(IEnumerator<Wait> routine) => Instance?.StartRoutine(routine);

    public static void Stop(Routine? handle) => handle?.Stop();

    protected override void OnCreate()
    {
        if (Services.Find<VantorRoutineHost>() is not { } host || host == this)
            return;
        LogManager.Instance.Log(nameof(VantorRoutineHost), LogLevel.ERROR,
            $"VANTORROUTINE FOUND IN {Owner.Name} SCENE {Scenes.Active.Name} MUST BE REMOVED !!!", "");
        Owner.Destroy();
    }

    protected override void OnDestroy() => Services.Remove(this);
}
