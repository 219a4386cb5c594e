/*
 * Runs a game server inside the sample and restarts it with another data folder to change its key.
 * Watch ties the server to the scene: it starts it when created, writes the state in each frame
 * and disposes it at the end. Serve replaces the server in the shared field, and "Ask" sends the
 * configuration request to whichever one is running.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>
/// A text that follows the language, and a game server whose key can be changed. With a wrong key the app shows an alert after
/// several attempts; once the key is right again, the alert's button sends the request again successfully.
/// </summary>
internal sealed class GameServerSample : Sample
{
    private readonly Label _state = new() { Style = Parts.Body };
    private readonly string _data = DataFolder.Instance.Root;
    private GameServer? _server;

    public override SceneObject Build() => Parts.Page("Server",
        new SceneObject("Watch") { Components = { new Watch { Sample = this } } },
        new SceneObject("Text") { Components = { new Label { Style = Parts.Body }, new MyLocalize { key = "AIO_EXIT_GAME" } } }.At(96, 96, 1800, 60),
        Parts.Button("English", () => i18n.GetInstance().ChangeLanguage("EN")).At(96, 200, 288, 88),
        Parts.Button("Français", () => i18n.GetInstance().ChangeLanguage("FR")).At(424, 200, 288, 88),
        Parts.Button("Русский", () => i18n.GetInstance().ChangeLanguage("RU")).At(752, 200, 288, 88),
        new SceneObject("State") { Components = { _state } }.At(96, 360, 1800, 60),
        Parts.Button("Another key", () => Serve("another")).At(96, 460, 288, 88),
        Parts.Button("The right key", () => Serve("")).At(424, 460, 288, 88),
        Parts.Button("Ask", ConfigSettings.Instance.Init, isLit: true).At(752, 460, 288, 88),
        UI_Alert.Template());

    public override async Coroutine Play()
    {
        await Tap("Ask");
        // The list of languages is null until the server has answered.
        await Wait.Until(() => ConfigSettings.Settings.languages != null);
        await Tap("Français");
        Check(Scenes.Find("Text")!.Get<Label>()!.Text.StartsWith("Quitter"), "the text is French");
        await Picture("french");
        // The alert is opened directly here, so the run doesn't have to wait for several failed
        // attempts.
        UI_Alert.StaticDisplay(null, i18n.Translate("ERROR_OCCURED"));
        await Wait.Frame;
        await Picture("alert");
        await Tap("OK");
        Check(!UI_Alert.Instance!.IsShown, "OK closes the alert");
        await Tap("English");
    }

    private void Serve(string keyFolder)
    {
        // Port 0 lets the system choose a free port at the first start. Later starts reuse the
        // port of the old address, so the address stays the same; it is read before the old server
        // is disposed, and the new one starts only when the port is free again.
        int port = _server == null ? 0 : new Uri(_server.Address).Port;
        _server?.Dispose();
        _server = GameServer.Start(new ServerOptions { DataFolder = Path.Join(_data, keyFolder), Port = port, OnRequest = Console.WriteLine });
        // The app keeps the same data folder whichever folder the server uses. That is how their
        // keys come to differ.
        App.UseServer(_server.Address, _data);
    }

    private sealed class Watch : Component
    {
        public required GameServerSample Sample { get; init; }

        protected override void OnCreate() => Sample.Serve("");

        protected override void OnFrame() => Sample._state.Text =
            $"{ConfigSettings.Settings.host}  {(LoadingManager.Instance.IsLoading() ? "asking" : $"languages: {string.Join(' ', ConfigSettings.Settings.languages ?? [])}")}";

        protected override void OnDestroy() => Sample._server?.Dispose();
    }
}
