namespace Corvelle;

/// <summary>A small job that a screen does each time it is shown.</summary>
internal abstract class UIProcessScript : VantorComponent
{
    internal bool _launchOnEnabled;

    public abstract void LaunchProcess();

    protected override void OnActivate()
    {
        if (_launchOnEnabled)
            LaunchProcess();
    }
}
