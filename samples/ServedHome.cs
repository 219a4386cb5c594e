using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>Brings the menus to life: a game server of the sample's own, and a reader who is in the middle of several stories.</summary>
internal sealed class ServedHome : Component
{
    private const string Reader = "5a17119470000000000000000000c0de";

    private GameServer? _server;

    private bool _isNewReader;
    private bool _looksAround;

    /// <param name="isNewReader">Nobody has read anything yet.</param>
    /// <param name="skipsFirstVisit">Who is new goes straight on to the library.</param>
    public static SceneObject Template(bool isNewReader = false, bool skipsFirstVisit = true) =>
        new(nameof(ServedHome)) { Components = { new ServedHome { _isNewReader = isNewReader, _looksAround = skipsFirstVisit } } };

    /// <summary>Until the library is there.</summary>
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
