using System.Net;

namespace Corvelle.Engine;

/// <summary>
/// One request to a server. It starts immediately; its results are set when <see cref="IsDone"/> is true. Disposing it cancels
/// the request: with <c>using</c>, a request also ends when the routine that waits for it is stopped.
/// </summary>
public sealed class HttpCall : IDisposable
{
    private const int PieceSize = 1 << 18;

    private readonly CancellationTokenSource _end = new();

    private HttpCall(HttpMethod method, string address, HttpContent? form, string? file, TimeSpan? limit)
    {
        Address = address;
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps))
        {
            Finish(new() { Error = "This is no http address." });
            return;
        }
        if (limit is { } time)
            _end.CancelAfter(time);
        var client = Services.Get<Client>();
        var request = new HttpRequestMessage(method, uri) { Content = form };
        MainThread.Run(() => Exchange(client, request, file, limit), Finish, exception =>
        {
            bool isTimeout = exception is OperationCanceledException && !IsDone;
            if (isTimeout)
                Services.Remove(client);         // the client's other connections are probably broken, too: the next request creates a new client
            Finish(new() { Error = isTimeout ? $"No answer within {limit?.TotalSeconds} s." : exception.GetBaseException().Message });
        });
    }

    public string Address { get; }

    public bool IsDone { get; private set; }

    /// <summary>True if the request failed in any way, also with an error status from the server. <see cref="Error"/> has the reason.</summary>
    public bool Failed => Error != "";

    public string Error { get; private set; } = "";

    /// <summary>The status of the answer, 0 when there was none.</summary>
    public int Status { get; private set; }

    /// <summary>The answer; empty when it went into a file.</summary>
    public string Text { get; private set; } = "";

    /// <summary>The headers of the answer, by name in any letter case.</summary>
    public IReadOnlyDictionary<string, string> Headers { get; private set; } = new Dictionary<string, string>();

    public static HttpCall Get(string address, TimeSpan? limit = null) => new(HttpMethod.Get, address, null, null, limit);

    public static HttpCall Post(string address, IEnumerable<KeyValuePair<string, string>> form, TimeSpan? limit = null) =>
        new(HttpMethod.Post, address, new FormUrlEncodedContent(form), null, limit);

    /// <summary>Puts the answer into a file, which appears, or replaces the old one, when it is complete.</summary>
    /// <param name="silence">Timeout for each part of the data; there is none for the whole download.</param>
    public static HttpCall Download(string address, string file, TimeSpan? silence = null) => new(HttpMethod.Get, address, null, file, silence);

    public void Dispose()
    {
        if (IsDone)
            return;
        Finish(new() { Error = "The request was ended." });
        _end.Cancel();
    }

    private async Task<Answer> Exchange(HttpClient client, HttpRequestMessage request, string? file, TimeSpan? limit)
    {
        var end = _end.Token;
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, end).ConfigureAwait(false);
        var answer = new Answer
        {
            Status = (int)response.StatusCode,
            Headers = response.Headers.Concat(response.Content.Headers)
                .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase),
        };
        if (!response.IsSuccessStatusCode)
            return answer with { Error = $"{answer.Status} {response.ReasonPhrase}" };
        if (file == null)
            return answer with { Text = await response.Content.ReadAsStringAsync(end).ConfigureAwait(false) };
        await Save(response.Content, file, limit).ConfigureAwait(false);
        return answer;
    }

    private async Task Save(HttpContent content, string file, TimeSpan? silence)
    {
        string part = file + ".part";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        try
        {
            await using (var answer = await content.ReadAsStreamAsync(_end.Token).ConfigureAwait(false))
            await using (var stream = File.Create(part))
            {
                byte[] piece = new byte[PieceSize];
                for (int size; (size = await answer.ReadAsync(piece, _end.Token).ConfigureAwait(false)) > 0;)
                {
                    if (silence is { } time)
                        _end.CancelAfter(time);
                    await stream.WriteAsync(piece.AsMemory(0, size), _end.Token).ConfigureAwait(false);
                }
            }
            File.Move(part, file, overwrite: true);
        }
        catch
        {
            File.Delete(part);
            throw;
        }
    }

    private void Finish(Answer answer)
    {
        if (IsDone)
            return;
        (Status, Headers, Text, Error) = (answer.Status, answer.Headers, answer.Text, answer.Error);
        IsDone = true;
    }

    private sealed record Answer
    {
        public int Status { get; init; }
        public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();
        public string Text { get; init; } = "";
        public string Error { get; init; } = "";
    }

    /// <summary>The client that all requests share. It is disposed when the host closes.</summary>
    private sealed class Client : HttpClient
    {
        public Client()
            : base(new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.All, Proxy = new DirectOnThisMachine() })
        {
            Timeout = System.Threading.Timeout.InfiniteTimeSpan;
            DefaultRequestHeaders.ExpectContinue = false;
        }
    }

    /// <summary>The system's proxy, except for servers on this machine, which it couldn't reach.</summary>
    private sealed class DirectOnThisMachine : IWebProxy
    {
        private readonly IWebProxy _system = HttpClient.DefaultProxy;

        public ICredentials? Credentials { get => _system.Credentials; set => _system.Credentials = value; }

        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : _system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || _system.IsBypassed(host);
    }
}
