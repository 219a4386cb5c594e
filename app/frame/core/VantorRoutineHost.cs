using Corvelle.Engine;

namespace Corvelle;

/// <summary>Runs the routines that must outlive a scene, or the component that started them.</summary>
internal sealed class VantorRoutineHost : VantorComponent
{
    public static VantorRoutineHost Instance => GetOrCreate<VantorRoutineHost>();

    /// <returns>Null if the program is quitting; the routine hasn't run then.</returns>
    public static Routine? Start(Coroutine routine) => Instance.StartRoutine(routine);

    /// <summary>Runs a routine to its end, even if the code that awaits it is stopped before.</summary>
    public static async Coroutine<T?> Finish<T>(Coroutine<T> routine)
    {
        await Wait.For(Start(routine));
        return routine.Result;
    }

    public static void Stop(Routine? handle) => handle?.Stop();

    protected override void OnCreate()
    {
        if (Services.Find<VantorRoutineHost>() is not { } host || host == this)
            return;
        Log.Error($"VANTORROUTINE FOUND IN {Owner.Name} SCENE {Scenes.ActiveName} MUST BE REMOVED !!!");
        Owner.Destroy();
    }
}
