using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>Base of tests that send requests to their own game server. A test fails if the server reports a fault.</summary>
public abstract class ServerTest
{
    private string? _id;

    private protected ServerHarness Server { get; private set; } = null!;

    /// <summary>The id of a reader who is new on the server.</summary>
    protected string Id => _id ??= (string)Server.Ask("getid")["id"]!;

    [SetUp]
    public void StartServer() => (Server, _id) = (new ServerHarness(), null);

    [TearDown]
    public void StopServer()
    {
        Server.Dispose();
        Assert.That(Server.Faults, Is.Empty);
    }

    /// <summary>The form fields by which a request proves that the reader has signed in with this account.</summary>
    protected string AccountOf(string id) => $"fbid={id}&fbid_token={new Signer(SigningKey.Load(Server.DataFolder, null)).ProofOf(id)}";
}
