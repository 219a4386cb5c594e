using System.Net;

namespace Corvelle.Tests;

/// <summary>Uses the game server's page like a person does.</summary>
internal static class TestBrowser
{
    /// <summary>Sends one of the page's forms, written "a=1&amp;b=2".</summary>
    /// <param name="page">The complete address of the page.</param>
    /// <param name="player">The reader's id; empty for the forms that concern all readers.</param>
    public static HttpStatusCode Send(Uri page, string player, string form)
    {
        var fields = form.Split('&').Select(field => field.Split('=', 2)).Select(field => KeyValuePair.Create(field[0], field[1]));
        using var http = new HttpClient();
        using var response = http.PostAsync($"{page}&player={player}", new FormUrlEncodedContent(fields)).GetAwaiter().GetResult();
        return response.StatusCode;
    }

    public static HttpStatusCode Get(Uri page, string host)
    {
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Get, page) { Headers = { Host = host } };
        using var response = http.Send(request);
        return response.StatusCode;
    }

    public static string Read(string address)
    {
        using var http = new HttpClient();
        return http.GetStringAsync(address).GetAwaiter().GetResult();
    }
}
