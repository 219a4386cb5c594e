using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Base of tests with a running host and a data folder, both new for each test. A test fails if it doesn't expect a logged error.</summary>
public abstract class EngineTest
{
    private readonly List<LogMessage> _errors = [];

    protected HeadlessHost Host { get; private set; } = null!;

    protected string Folder { get; private set; } = "";

    [SetUp]
    public void Open()
    {
        Folder = Directory.CreateTempSubdirectory("corvelle-test-").FullName;
        _errors.Clear();
        Start();
    }

    [TearDown]
    public void Close()
    {
        MainThread.Drain();
        Host.Dispose();
        Directory.Delete(Folder, recursive: true);
        Assert.That(_errors.Select(static error => $"{error.Text} {error.Details}"), Is.Empty, "errors in the log that the test doesn't expect");
    }

    /// <summary>Ends the program and starts it again on the same data.</summary>
    protected void Restart()
    {
        Host.Dispose();
        Start();
    }

    /// <summary>Simulates a crash: starts the program again without the data that it would write when it quits.</summary>
    protected void Kill()
    {
        var left = Directory.CreateTempSubdirectory("corvelle-test-").FullName;
        foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Join(left, Path.GetRelativePath(Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            SpinWait.SpinUntil(() => !File.Exists(file) || TryCopy(file, copy), 1000);     // a file that is being written can't be copied yet
        }
        Host.Dispose();
        Directory.Delete(Folder, recursive: true);
        Folder = left;
        Start();
    }

    private static bool TryCopy(string file, string copy)
    {
        try
        {
            File.Copy(file, copy, overwrite: true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <summary>Adds objects to the host's scene, so that their components start to run.</summary>
    protected static void Show(params SceneObject[] roots) => Services.Get<Scenes>().Survivors.Add(roots);

    /// <summary>Checks that an error with this text was logged, and accepts it.</summary>
    protected void ExpectError(string text)
    {
        MainThread.Drain();
        Assert.That(_errors.RemoveAll(error => error.Text.Contains(text)), Is.Positive, $"no error \"{text}\" in the log");
    }

    /// <summary>Runs frames until the condition is true. The limit is a minute of real time, because the machine may be busy.</summary>
    protected void WaitUntil(Func<bool> done) => Assert.That(
        SpinWait.SpinUntil(() =>
        {
            Host.Advance();
            return done();
        }, 60_000), "the condition is still false after a minute");

    private void Start()
    {
        Host = new HeadlessHost();
        Services.Set(new DataFolder(Folder));
        PlatformLog.Instance.Threshold = Severity.Error + 1;
        PlatformLog.Instance.Written += message =>
        {
            if (message.Severity == Severity.Error)
                _errors.Add(message);
        };
    }
}
