namespace Corvelle.Samples;

/// <summary>Drives one service by hand: it starts once each time its flag is set.</summary>
internal abstract class SingleTest : VantorComponent
{
    internal bool _launchTest;

    public abstract void LaunchTest();

    protected override void OnFrame()
    {
        if (!_launchTest)
            return;
        _launchTest = false;
        LaunchTest();
    }

    private protected void Log(string infos, object? details = null, LogLevel level = LogLevel.DEBUG) =>
        Corvelle.Log.Add(level, infos, $"{details}", source: GetType().Name);
}
