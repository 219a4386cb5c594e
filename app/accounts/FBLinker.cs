namespace Corvelle;

/// <summary>Links a save to the reader's account of the social network.</summary>
internal sealed class FBLinker : VantorComponent
{
    public static FBLinker Instance => Lasting<FBLinker>();

    /// <summary>The network's own start is over.</summary>
    public bool initCompleted { get; private set; }

    protected override void OnCreate() => StartRoutine(FacebookInitManager.WaitForInit(() => initCompleted = true));
}
