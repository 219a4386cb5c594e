using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>A game server of the test's own, asked over the wire. What goes wrong in it fails the test.</summary>
public abstract class ServerTest
{
    private string? _id;

    private protected ServerHarness Server { get; private set; } = null!;

    /// <summary>That of a reader who is new there.</summary>
    protected string Id => _id ??= (string)Server.Ask("getid")["id"]!;

    [SetUp]
    public void StartServer() => (Server, _id) = (new ServerHarness(), null);

    [TearDown]
    public void StopServer()
    {
        Server.Dispose();
        Assert.That(Server.Faults, Is.Empty);
    }

    /// <summary>What a form says of who has signed in with this account.</summary>
    protected string AccountOf(string id) => $"fbid={id}&fbid_token={new Signer(SigningKey.Load(Server.DataFolder, null)).ProofOf(id)}";
}
