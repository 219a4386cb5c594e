using System.Net;

namespace Corvelle.Tests;

/// <summary>Uses the game server's page like a person does.</summary>
internal sealed class TestBrowser : IDisposable
{
    private readonly HttpClient _http = new();

    /// <summary>Sends one of the page's forms, written "a=1&amp;b=2".</summary>
    /// <param name="page">Its whole address.</param>
    /// <param name="player">Empty for what concerns all.</param>
    public HttpStatusCode Send(Uri page, string player, string form)
    {
        var fields = form.Split('&').Select(field => field.Split('=', 2)).Select(field => KeyValuePair.Create(field[0], field[1]));
        using var response = _http.PostAsync($"{page}&player={player}", new FormUrlEncodedContent(fields)).GetAwaiter().GetResult();
        return response.StatusCode;
    }

    public HttpStatusCode Get(Uri page, string host)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, page) { Headers = { Host = host } };
        using var response = _http.Send(request);
        return response.StatusCode;
    }

    public string Read(string address) => _http.GetStringAsync(address).GetAwaiter().GetResult();

    public void Dispose() => _http.Dispose();
}
