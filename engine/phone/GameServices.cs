namespace Corvelle.Engine;

/// <summary>The system's game service, with sign-in and achievements. On a desktop it is simulated with a file, and signing in always succeeds.</summary>
public sealed class GameServices : IStartable
{
    private const string SignedIn = "signedIn", Progress = "progress";

    private static readonly string[] _ids = [.. Enumerable.Range(1, 11).Select(static number => $"chapter{number}"), "friendship"];

    private Json _kept = new();

    public event Action? Initialized;

    /// <summary>Raised after each request to sign in or out.</summary>
    public event Action<bool>? SignedInChanged;

    public static GameServices Instance => Services.Get<GameServices>();

    public bool IsSignedIn => _kept[SignedIn].Flag == true;

    /// <summary>The ids of all achievements, with the progress in percent.</summary>
    public IEnumerable<(string Id, double Progress)> Achievements => _ids.Select(id => (id, _kept[Progress][id].Number ?? 0));

    private static string File => DataFolder.Instance.PathOf("game-services.json");

    public void Start()
    {
        var read = System.IO.File.Exists(File) ? Json.Parse(System.IO.File.ReadAllText(File), File) : Json.None;
        _kept = read.Kind == JsonKind.Object ? read : new();
        if (_kept[Progress].Kind != JsonKind.Object)
            _kept[Progress] = new();
    }

    /// <summary>Raises <see cref="Initialized"/> in the next frame, then signs in or out.</summary>
    public void Initialize(bool signsIn) => MainThread.Post(() =>
    {
        Initialized?.Invoke();
        SetSignedIn(signsIn);
    });

    public void SignIn() => SetSignedIn(true);

    public void SignOut() => SetSignedIn(false);

    /// <returns>False if the progress couldn't be saved.</returns>
    public bool Raise(string id, double progress)
    {
        _kept[Progress][id] = Math.Min(progress, 100);
        return Keep();
    }

    private void SetSignedIn(bool isSignedIn)
    {
        _kept[SignedIn] = isSignedIn;
        Keep();
        SignedInChanged?.Invoke(isSignedIn);
    }

    private bool Keep() => AtomicFile.Write(File, _kept.ToString());
}
