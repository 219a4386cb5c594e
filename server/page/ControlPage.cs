using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Server;

/// <summary>
/// The page that shows and changes what the server holds. Other sites can reach a server on this machine
/// through the browser, so it answers only under its own address, and changes need a ticket from its own forms.
/// </summary>
internal sealed class ControlPage(PageView view, PageForms forms)
{
    private readonly string _ticket = RandomNumberGenerator.GetHexString(32);

    public async Task AnswerAsync(HttpContext context)
    {
        var (request, response) = (context.Request, context.Response);
        if (!IsThisMachine(request.Host.Host))
        {
            response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        var player = request.Query["player"].ToString();
        string? fault = null;
        if (HttpMethods.IsPost(request.Method))
        {
            fault = await ChangeAsync(request, player);
            if (fault is null)
            {
                response.Redirect(player == "" ? "/" : $"/?player={WebUtility.UrlEncode(player)}");
                return;
            }
            response.StatusCode = StatusCodes.Status400BadRequest;
        }
        response.ContentType = "text/html; charset=utf-8";
        response.Headers.CacheControl = "no-store";
        response.Headers.XFrameOptions = "DENY";
        response.Headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'";
        await response.WriteAsync(view.Show(_ticket, player, fault));
    }

    /// <summary>What is wrong with the form; none when it was carried out.</summary>
    private async Task<string?> ChangeAsync(HttpRequest request, string player)
    {
        try
        {
            var fields = request.HasFormContentType ? await request.ReadFormAsync() : FormCollection.Empty;
            if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(fields["ticket"].ToString()), Encoding.UTF8.GetBytes(_ticket)))
                return "This form is from an earlier run of the server. Send it again.";
            forms.CarryOut(player, new Form(fields.ToDictionary(field => field.Key, field => field.Value.ToString())));
            return null;
        }
        catch (Exception refused) when (refused is Refusal or InvalidDataException or IOException)
        {
            return refused.Message;
        }
    }

    private static bool IsThisMachine(string host) =>
        host == "localhost" || IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address);
}
