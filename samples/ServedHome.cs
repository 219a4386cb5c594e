using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>Starts a game server for the sample's menus, with a reader who is in the middle of several stories.</summary>
internal sealed class ServedHome : Component
{
    private const string Reader = "5a17119470000000000000000000c0de";

    private GameServer? _server;

    private bool _isNewReader;
    private bool _looksAround;

    /// <param name="isNewReader">Whether to begin with a new reader instead.</param>
    /// <param name="skipsFirstVisit">Whether a new reader skips the first visit and goes straight to the library.</param>
    public static SceneObject Template(bool isNewReader = false, bool skipsFirstVisit = true) =>
        new(nameof(ServedHome)) { Components = { new ServedHome { _isNewReader = isNewReader, _looksAround = skipsFirstVisit } } };

    /// <summary>Waits until the library is shown.</summary>
    public static Wait Open() => Wait.Until(() => AIO_LoadProgression.Instance is { IsDoneInitializing: true } && AIOLibrary.Instance!.IsShown);

    protected override void OnCreate()
    {
        string data = DataFolder.Instance.Root;
        _server = GameServer.Start(new ServerOptions { DataFolder = data, SampleReader = Reader, Clock = new HostTime() });
        App.UseServer(_server.Address, data);
        KnownReader.Enter(_looksAround);
        AppScenes.Define();
        Scenes.Instance.Survivors.Add(VantorPlatformMain.Template());
        if (!_isNewReader)
            SavesManager.Instance.SetId(Reader);
        Owner.Children.Add(new SceneObject("Home") { Components = { new AIO_LoadProgression() } });
    }

    protected override void OnDestroy() => _server?.Dispose();
}
