using System.Net;
using System.Text.RegularExpressions;

namespace Corvelle.Tests;

/// <summary>Uses the game server's page like a person does.</summary>
internal sealed class TestBrowser : IDisposable
{
    private readonly HttpClient _http = new();

    /// <summary>Sends one of the page's forms, written "a=1&amp;b=2".</summary>
    /// <param name="ticket">That of the page, unless a test brings another.</param>
    public HttpStatusCode Send(string address, string path, string form, string? ticket = null)
    {
        var page = _http.GetStringAsync(address).GetAwaiter().GetResult();
        ticket ??= Regex.Match(page, "name=\"ticket\" value=\"(.+?)\"").Groups[1].Value;
        var fields = $"{form}&ticket={ticket}".Split('&').Select(field => field.Split('=', 2)).Select(field => KeyValuePair.Create(field[0], field[1]));
        using var response = _http.PostAsync(new Uri(new Uri(address), path), new FormUrlEncodedContent(fields)).GetAwaiter().GetResult();
        return response.StatusCode;
    }

    public HttpStatusCode Get(string address, string host)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, address) { Headers = { Host = host } };
        using var response = _http.Send(request);
        return response.StatusCode;
    }

    public void Dispose() => _http.Dispose();
}
