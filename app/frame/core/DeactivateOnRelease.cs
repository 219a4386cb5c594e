namespace Corvelle;

/// <summary>Switches its object off outside of test builds.</summary>
internal sealed class DeactivateOnRelease : VantorComponent
{
    /// <summary>Deactivates the object also in test builds without debug tools.</summary>
    internal bool _debugToolsOnly;

    protected override void OnFirstFrame()
    {
        var settings = ConfigSettings.Settings;
        if (!settings.testBuild || (_debugToolsOnly && !settings.debugToolsOnTest))
            Owner.Active = false;
    }
}
