/*
 * Checks HttpCall against a small hand-written server on the loopback address, so that a test
 * decides exactly which bytes, closes and silences the client meets. Typically a test calls Serve,
 * which handles one connection on a background task, then starts a call and polls it with
 * WaitUntil. The task reports back through _request and _clientLeft. One listener serves the whole
 * fixture and is started and stopped around each test.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Corvelle.Engine;

namespace Corvelle.Tests;

public class HttpTests : EngineTest
{
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Written by the background task and polled on the test's thread, hence volatile. Empty means
    /// that no whole request has arrived since Serve was last called.
    /// </summary>
    private volatile string _request = "";
    private volatile bool _clientLeft;

    /// <summary>
    /// Port 0 lets the system pick a free port, which is known only after Start, so the address is
    /// built on each read.
    /// </summary>
    private string Address => $"http://{_server.LocalEndpoint}/";

    private string Target => Path.Combine(Folder, "bg", "park.png");

    [SetUp]
    public void StartServer()
    {
        _clientLeft = false;
        _server.Start();
    }

    [TearDown]
    public void StopServer() => _server.Stop();

    [OneTimeTearDown]
    public void CloseServer() => _server.Dispose();

    [Test]
    public void A_form_is_posted_in_order_and_without_a_question_beforehand()
    {
        Serve("200 OK", "{\"ok\":\"é\"}");
        var call = HttpCall.Post(Address, [new("device", "PC & co"), new("empty", ""), new("os", "Linux é")]);
        WaitUntil(() => call.IsDone);
        Assert.That((call.Failed, call.Status, call.Text), Is.EqualTo((false, 200, "{\"ok\":\"é\"}")));
        // A space becomes +, & becomes %26 and é its two UTF-8 bytes %C3%A9; an empty value still
        // sends its name.
        Assert.That(_request, Does.EndWith("\r\n\r\ndevice=PC+%26+co&empty=&os=Linux+%C3%A9"));
        // A client that sends Expect may hold its body back for a go-ahead, but Serve answers only
        // once the body is there.
        Assert.That(_request, Does.Not.Contain("Expect"));
    }

    /// <summary>
    /// The first two cases send no length, so closing the connection ends their body. The third
    /// promises 999 bytes and closes after the 4 of "half": the call fails despite the 200, and its
    /// status is 0.
    /// </summary>
    [TestCase("404 Not Found", "", 404, "404 Not Found")]
    [TestCase("500 Oh", "", 500, "500 Oh")]
    [TestCase("200 OK", "Content-Length: 999\r\n", 0, "ended")]
    public void Whatever_goes_wrong_is_the_same_failure_and_the_file_stays(string status, string header, int code, string error)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Target)!);
        File.WriteAllText(Target, "old");
        Serve(status, "half", header + "X-Zone: fr\r\n");
        var call = HttpCall.Download(Address, Target);
        WaitUntil(() => call.IsDone);
        Assert.That((call.Failed, call.Status), Is.EqualTo((true, code)));
        Assert.That(call.Error, Does.Contain(error));
        Assert.That(File.ReadAllText(Target), Is.EqualTo("old"));
        Assert.That(Directory.GetFiles(Path.GetDirectoryName(Target)!), Has.Length.EqualTo(1), "no temporary file is left");
    }

    [TestCase("file:///etc/passwd")]
    [TestCase("main.php")]
    [TestCase("")]
    public void Only_http_addresses_are_asked(string address)
    {
        // Nothing is served or awaited here, because the refusal has to be there as soon as Get
        // returns.
        using var call = HttpCall.Get(address);
        Assert.That((call.IsDone, call.Failed), Is.EqualTo((true, true)));
    }

    [Test]
    public void A_download_tells_its_headers_and_fills_the_file()
    {
        Serve("200 OK", "picture", "X-Zone: fr\r\n");
        var call = HttpCall.Download(Address, Target);
        WaitUntil(() => call.IsDone);
        Assert.That((call.Error, call.Headers["x-zone"], File.ReadAllText(Target)), Is.EqualTo(("", "fr", "picture")));
    }

    [Test]
    public void Disposing_ends_the_request()
    {
        Serve(null, "");
        var call = HttpCall.Get(Address);
        // Makes sure that Dispose meets a request the server already holds, not one still
        // connecting.
        WaitUntil(() => _request != "");
        Assert.That(call.IsDone, Is.False);
        call.Dispose();
        Assert.That((call.IsDone, call.Failed), Is.EqualTo((true, true)));
        // Set only when the server reads the end of the stream, so the connection itself was
        // closed and the call not merely marked as done.
        WaitUntil(() => _clientLeft);
    }

    [Test]
    public void A_time_limit_is_a_failure_too()
    {
        Serve(null, "");
        var call = HttpCall.Get(Address, TimeSpan.FromSeconds(0.1));
        WaitUntil(() => call.IsDone);
        Assert.That(call.Error, Does.Contain("0.1 s"));
    }

    [Test]
    public void After_a_silence_the_next_request_takes_a_new_connection()
    {
        bool isDead = false;
        async Task Serve(TcpClient client)
        {
            using (client)
            {
                var (stream, buffer) = (client.GetStream(), new byte[4096]);
                // Fixed at the moment of accepting: connections from before the silence fall mute
                // once isDead is set, while later ones are answered.
                bool isOld = !isDead;
                while (await stream.ReadAsync(buffer) > 0 && !(isOld && isDead))
                {
                    await Task.Delay(50);        // so that the other requests need their own connections
                    await stream.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8.ToArray());
                }
                // Held open longer than the 2 s limit of the last call, so reusing a mute
                // connection would end in a timeout.
                await Task.Delay(5000);
            }
        }
        Task.Run(async () =>
        {
            while (true)
                _ = Serve(await _server.AcceptTcpClientAsync());
        });
        var first = Enumerable.Range(0, 3).Select(_ => HttpCall.Get(Address)).ToList();
        WaitUntil(() => first.TrueForAll(static call => call.IsDone));
        isDead = true;
        // Takes one of the idle connections and runs into its limit. The others are just as mute,
        // so the next call succeeds only over a new one.
        var lost = HttpCall.Get(Address, TimeSpan.FromSeconds(0.2));
        WaitUntil(() => lost.IsDone);
        var next = HttpCall.Get(Address, TimeSpan.FromSeconds(2));
        WaitUntil(() => next.IsDone);
        Assert.That((lost.Failed, next.Error), Is.EqualTo((true, "")));
    }

    [Test]
    public void A_download_that_falls_silent_half_way_fails()
    {
        // The connection stays open after 4 of 999 bytes, so only the time limit can end this
        // download.
        Serve("200 OK", "half", "Content-Length: 999\r\n", stays: true);
        var call = HttpCall.Download(Address, Target, TimeSpan.FromSeconds(0.1));
        WaitUntil(() => call.IsDone);
        Assert.That((call.Error.Contains("0.1 s"), File.Exists(Target)), Is.EqualTo((true, false)));
    }

    /// <summary>Responds to the next request. Without a status it sends nothing and waits until the client closes the connection.</summary>
    /// <param name="stays">Whether to keep the connection open after the response.</param>
    private void Serve(string? status, string body, string headers = "", bool stays = false)
    {
        _request = "";
        Task.Run(async () =>
        {
            using var client = await _server.AcceptTcpClientAsync();
            var stream = client.GetStream();
            var buffer = new byte[4096];
            string request = "";
            while (!IsWhole(request))
                request += Encoding.UTF8.GetString(buffer, 0, await stream.ReadAsync(buffer));
            // Published before the response goes out, so a test that has seen its call succeed can
            // read the request.
            _request = request;
            // Each entry in headers brings its own line end, since the one after it is the empty
            // line that starts the body.
            if (status != null)
                await stream.WriteAsync(Encoding.UTF8.GetBytes($"HTTP/1.1 {status}\r\nConnection: close\r\n{headers}\r\n{body}"));
            if (status == null || stays)
                _clientLeft = await stream.ReadAsync(buffer) == 0;
        });
    }

    /// <summary>
    /// A request is whole once the empty line and as many characters as Content-Length names are
    /// there, or none without that header. Characters equal bytes here because the form is
    /// percent-encoded ASCII: the posted one has 39.
    /// </summary>
    private static bool IsWhole(string request)
    {
        string[] parts = request.Split("\r\n\r\n", 2);
        string? length = parts[0].Split("\r\n").FirstOrDefault(line => line.StartsWith("Content-Length: ", StringComparison.Ordinal));
        return parts.Length == 2 && parts[1].Length >= int.Parse(length?["Content-Length: ".Length..] ?? "0");
    }
}
