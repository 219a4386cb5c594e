using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>A running host and a data folder of its own for each test. An error in the log fails it, unless it was expected.</summary>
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

    /// <summary>Starts on the data as they are now: what the program would write at its end is missing.</summary>
    protected void Kill()
    {
        var left = Directory.CreateTempSubdirectory("corvelle-test-").FullName;
        foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Join(left, Path.GetRelativePath(Folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            SpinWait.SpinUntil(() => !File.Exists(file) || TryCopy(file, copy), 1000);     // some may just be written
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

    /// <summary>Brings trees to life.</summary>
    protected static void Show(params SceneObject[] roots) => Services.Get<Scenes>().Survivors.Add(roots);

    /// <summary>The log must hold an error with this text.</summary>
    protected void ExpectError(string text)
    {
        MainThread.Drain();
        Assert.That(_errors.RemoveAll(error => error.Text.Contains(text)), Is.Positive, $"no error \"{text}\" in the log");
    }

    /// <summary>Runs frames until this holds, for a minute of real time at most: the machine may have other work.</summary>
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
