using System.Text.Json.Nodes;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>A game server with its own folder and clock, and methods that send signed requests to it.</summary>
internal sealed class ServerHarness : IDisposable
{
    private readonly HttpClient _http = new();
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("corvelle-server-");
    private readonly Signer _signer;
    private GameServer _server;

    public ServerHarness()
    {
        _signer = new Signer(SigningKey.Load(_folder.FullName, null));
        _server = Start();
    }

    /// <summary>The folder of the test stories: a short game that uses each feature of a story once.</summary>
    public static string SmallStories => Path.Combine(TestContext.CurrentContext.TestDirectory, "small-stories");

    public TestClock Clock { get; } = new();

    public List<string> Faults { get; } = [];

    public string DataFolder => _folder.FullName;

    public string Address => _server.Address;

    public Uri Page => _server.Page;

    public void Restart()
    {
        _server.Dispose();
        _server = Start();
    }

    /// <summary>Posts a signed form, written "a=1&amp;b=2", and checks the answer's signature.</summary>
    public JsonObject Ask(string action, string form = "")
    {
        var fields = form.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(field => field.Split('=', 2))
            .Append(["platform", "android"]).ToDictionary(field => field[0], field => field[1]);
        fields["chk"] = _signer.Sign(fields);
        return Post(action, new FormUrlEncodedContent(fields));
    }

    public JsonObject Post(string action, HttpContent content)
    {
        using var response = _http.PostAsync($"{Address}main.php?action={action}", content).GetAwaiter().GetResult();
        response.EnsureSuccessStatusCode();
        var answer = JsonNode.Parse(response.Content.ReadAsStringAsync().GetAwaiter().GetResult())!.AsObject();
        Assert.That((string?)answer["chk"], Is.EqualTo(_signer.Sign(answer)), $"signature of {action}");
        return answer;
    }

    public void Dispose()
    {
        _server.Dispose();
        _http.Dispose();
        _folder.Delete(recursive: true);
    }

    private GameServer Start() => GameServer.Start(new ServerOptions
    {
        DataFolder = _folder.FullName,
        StoriesFolder = SmallStories,
        Clock = Clock,
        OnFault = fault =>
        {
            lock (Faults)
                Faults.Add(fault);
        },
    });
}

/// <summary>A clock that only changes when a test sets it.</summary>
internal sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override TimeZoneInfo LocalTimeZone => Zone;

    public override DateTimeOffset GetUtcNow() => Now;
}
