using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Server;

/// <summary>
/// The page that shows and changes what the server holds. Everybody on this machine reaches the server, and so do other sites
/// through the browser, so it answers only who has its key, and only under its own address.
/// </summary>
internal sealed class ControlPage(string key, PageView view, PageForms forms)
{
    public async Task AnswerAsync(HttpContext context)
    {
        var (request, response) = (context.Request, context.Response);
        if (!IsThisMachine(request.Host.Host) || !IsKey(request.Query["key"].ToString()))
        {
            response.StatusCode = StatusCodes.Status403Forbidden;
            await response.WriteAsync("The address of this page was printed when the server started.");
            return;
        }
        var player = request.Query["player"].ToString();
        string? fault = null;
        if (HttpMethods.IsPost(request.Method))
        {
            fault = await ChangeAsync(request, player);
            if (fault is null)
            {
                response.Redirect(view.AddressOf(player));
                return;
            }
            response.StatusCode = StatusCodes.Status400BadRequest;
        }
        response.ContentType = "text/html; charset=utf-8";
        response.Headers.CacheControl = "no-store";
        response.Headers.XFrameOptions = "DENY";
        response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'";
        await response.WriteAsync(view.Show(player, fault));
    }

    /// <summary>What is wrong with the form; none when it was carried out.</summary>
    private async Task<string?> ChangeAsync(HttpRequest request, string player)
    {
        try
        {
            var fields = request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty;
            forms.CarryOut(player, new Form(fields.ToDictionary(field => field.Key, field => field.Value.ToString())));
            return null;
        }
        catch (Exception refused) when (refused is RequestRefusedException or InvalidDataException or IOException)
        {
            return refused.Message;
        }
    }

    private bool IsKey(string given) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(key));

    private static bool IsThisMachine(string host) =>
        host == "localhost" || IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address);
}
