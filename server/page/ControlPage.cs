using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Server;

/// <summary>
/// The web page that shows and changes the server's data. All users of this machine can reach the server, and other sites can through the browser,
/// so the page requires its secret key and a loopback address.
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

    /// <summary>Carries a form out. Returns what is wrong with it; null if it succeeded.</summary>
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
