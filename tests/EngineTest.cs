using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>A test with services and a data folder of its own. An error in the log fails it, unless it was expected.</summary>
public abstract class EngineTest
{
    private readonly List<string> _errors = [];

    protected string Folder { get; private set; } = "";

    [SetUp]
    public void OpenServices()
    {
        Folder = Directory.CreateTempSubdirectory("corvelle-test-").FullName;
        _errors.Clear();
        Restart();
    }

    [TearDown]
    public void CloseServices()
    {
        MainThread.Drain();
        Services.Clear();
        Directory.Delete(Folder, recursive: true);
        Assert.That(_errors, Is.Empty, "errors in the log");
    }

    /// <summary>What ending the program and starting it again does to the services.</summary>
    protected void Restart()
    {
        Services.Clear();
        Services.Set(new MainThread());
        Services.Set(new DataFolder(Folder));
        PlatformLog.Instance.Threshold = Severity.Error + 1;
        PlatformLog.Instance.Written += message =>
        {
            if (message.Severity == Severity.Error)
                _errors.Add(message.Text);
        };
    }

    /// <summary>The log must hold an error with this text.</summary>
    protected void ExpectError(string text)
    {
        MainThread.Drain();
        Assert.That(_errors.RemoveAll(error => error.Contains(text)), Is.Positive, $"no error \"{text}\" in the log");
    }

    /// <summary>Lets the main thread work until this holds, 10 s at most.</summary>
    protected static void WaitUntil(Func<bool> done) => Assert.That(
        SpinWait.SpinUntil(() =>
        {
            MainThread.Drain();
            return done();
        }, 10_000), "still not done after 10 s");
}
