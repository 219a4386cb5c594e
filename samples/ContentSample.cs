/*
 * Loads a picture, a sound and a text through the content handlers and shows where each came from,
 * with a local server or without one. Start sets the content system up afresh and runs three
 * searches, each of which reports to Show; Show fills _found, and IsComplete waits for its three
 * entries. Damage changes the picture's file between two starts, after which the requests in
 * _asked have to show a single new download. Life chooses the book at the beginning, writes the
 * labels in each frame and stops the server at the end.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>
/// Shows a picture, a sound and a text, the source of each, and the requests to the content network. Its buttons start the
/// content system again, with or without the network, and damage a downloaded file to test that it is replaced.
/// </summary>
internal sealed class ContentSample : Sample
{
    /// <summary>
    /// The full names under which Show and Damage look up the files. The searches ask with shorter
    /// names, such as bg/pier for the first, so both have to be changed together.
    /// </summary>
    private const string PictureFile = "saltlight/assets/bg/pier-etc.pvr", SoundFile = "saltlight/assets/sounds/bell.ogg",
        TextFile = "files/config/book_order_111.json";

    private readonly Picture _picture = new();
    private readonly SoundSource _speaker = new();
    private readonly Label _sources = new() { Style = Parts.Body with { LineSpacing = 56, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) } };
    private readonly Label _requests = new()
    {
        Style = Parts.Note with { Size = 26, LineSpacing = 38, Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Left) },
    };
    /// <summary>
    /// Keyed by file name, so a file reported twice still counts once, and three entries mean three
    /// different files.
    /// </summary>
    private readonly Dictionary<string, string> _found = [];
    private readonly List<string> _asked = [];
    private readonly string _data = DataFolder.Instance.Root;
    private GameServer? _server;
    /// <summary>
    /// The largest number of downloads seen at once since the last start. It is sampled once a
    /// frame, so a shorter peak can be missed.
    /// </summary>
    private int _most;

    public override SceneObject Build() => Parts.Page("Content",
        new SceneObject("Life") { Components = { _speaker, new Life { Sample = this } } },
        new SceneObject("Shown") { Components = { _picture } }.At(96, 64, 1152, 648),
        new SceneObject("Sources") { Components = { _sources } }.At(1312, 64, 860, 400),
        Parts.Button("With the network", () => Start(isOnline: true), isLit: true).At(1312, 480, 376, 88),
        Parts.Button("Without it", () => Start(isOnline: false)).At(1728, 480, 376, 88),
        Parts.Button("Damage the picture’s file", Damage).At(1312, 608, 792, 88),
        new SceneObject("Requests") { Components = { _requests } }.At(96, 752, 2016, 460));

    public override async Coroutine Play()
    {
        await Tap("With the network");
        await Wait.Until(IsComplete);
        Check(_found.Values.All(line => line.EndsWith("downloaded", StringComparison.Ordinal)), "all three files are downloaded");
        await Picture("first");
        await Tap("Without it");
        // This waits for new results only because Start empties _found; the three old entries
        // would otherwise end it at once.
        await Wait.Until(IsComplete);
        Check(_found.Values.All(line => line.EndsWith("downloaded", StringComparison.Ordinal)), "downloaded files are also used without a network");
        await Tap("Damage the picture’s file");
        await Tap("With the network");
        await Wait.Until(IsComplete);
        // The sound and the text are still intact from the first start, so a second line that
        // begins with a slash would mean a needless download.
        Check(_asked.Count(line => line[0] == '/') == 1 && _asked.Any(line => line.Contains("pier")), "only the damaged file is downloaded again");
        await Picture("repaired");
    }

    private bool IsComplete() => _found.Count == 3;

    /// <summary>Starts the content system as a new start of the app would do it.</summary>
    private void Start(bool isOnline)
    {
        // What the last start left behind goes first: its server, its content manager and its pool
        // of textures. A picture still in the pool could otherwise be shown without a look at its
        // file.
        StopServer();
        ContentManager.Cleanup();
        Services.Remove(TextureContentHandler.TexturePoolManager.Instance);
        if (isOnline)
        {
            // Requests are noted through MainThread.Post, because OnFrame reads the same list on
            // the main thread.
            _server = GameServer.Start(new ServerOptions
            {
                DataFolder = _data,
                ContentFolder = Path.Join(PackedContent.Folder, "network"),
                OnRequest = line => MainThread.Post(() => _asked.Add(line)),
            });
            App.UseServer(_server.Address, _data);
            ConfigSettings.Instance.Init();
        }
        else
            VersionManager.Instance.Init(null);
        // Results, requests and the peak count for one start only, so they are reset before the
        // searches begin.
        _found.Clear();
        _asked.Clear();
        _most = 0;
        // Each search is a routine of its own, so that a slow file doesn't hold up the others and
        // several can download at once.
        foreach (var search in new[] { FindPicture(), FindSound(), FindText() })
            VantorRoutineHost.Start(search);
    }

    /// <summary>
    /// The assignment is also the last argument, so the sprite goes both to the screen and to Show.
    /// </summary>
    private async Coroutine FindPicture() => Show("Picture", PictureFile, _picture.Sprite = await TextureContentHandler.GetResource("bg/pier"));

    private async Coroutine FindSound()
    {
        _speaker.Clip = await AudioClipContentHandler.GetResource("sounds/bell");
        _speaker.Play();
        Show("Sound", SoundFile, _speaker.Clip);
    }

    private async Coroutine FindText()
    {
        string? text = await TextContentHandler.GetResource("files/config/book_order_111");
        // If the text isn't found, its length is left blank and the line still goes to Show, so
        // the wait for three entries can end.
        Show($"Text of {text?.Length} letters", TextFile, text);
    }

    private void Show(string what, string name, object? content)
    {
        // Content counts as downloaded only if its handler is ready and a local copy exists.
        // Otherwise anything that was loaded is called built in, and null is called not found. A
        // missing handler gives false here.
        bool isDownloaded = ContentManager.Instance.GetHandler(name, false)?.IsReadyToLoad() == true && LocalContentManager.IsLocalContentExist(name);
        _found[name] = $"{what}: {(content == null ? "not found" : isDownloaded ? "downloaded" : "built in")}";
    }

    private static void Damage()
    {
        // Without a downloaded file there is nothing to damage. Otherwise the last byte is
        // overwritten with 7 and the length stays the same, so the size alone doesn't betray the
        // change. The file needs at least one byte for the step back from its end.
        string file = LocalContentManager.GetLocalContentPath(PictureFile);
        if (!File.Exists(file))
            return;
        using var stream = File.OpenWrite(file);
        stream.Seek(-1, SeekOrigin.End);
        stream.WriteByte(7);
    }

    private void StopServer()
    {
        // Works with no server running too. The field is cleared because OnFrame reads it to tell
        // whether the network is on.
        _server?.Dispose();
        _server = null;
    }

    private sealed class Life : Component
    {
        public required ContentSample Sample { get; init; }

        protected override void OnCreate()
        {
            ConfigSettings.Settings.appName = "Ninetides";       // only the real apps have a list of their built-in files; others download everything
            var universe = new Universe();
            // The name saltlight is also the first folder in the paths of the picture and the
            // sound.
            VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = "saltlight" }));
            Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = "ninetides" }));
        }

        protected override void OnFrame()
        {
            Sample._most = Math.Max(Sample._most, RemoteContentManager.Instance.GetCurrentDLing().Count);
            Sample._sources.Text = string.Join('\n',
                Sample._found.Values.Append($"The network {(Sample._server == null ? "is off" : "is on")}; at most {Sample._most} files at once"));
            Sample._requests.Text = string.Join('\n', Sample._asked.TakeLast(11));
        }

        protected override void OnDestroy()
        {
            // The current book is kept outside this sample, so it is taken back here, and the
            // server is stopped with the scene.
            Progression.Instance.SetCurrentBook(null);
            Sample.StopServer();
        }
    }
}
