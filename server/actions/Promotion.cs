/*
 * Offers a picture and a store link only while the picture is on disk, checked anew for each
 * request.
 */
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>The advertisement for the multi-story app, which the single-story app shows.</summary>
internal sealed class Promotion(string folder, string address)
{
    public const string Picture = "/promotion.jpg";

    private const string Target = "https://store.corvelle.example/store/apps/details?id=app.corvelle.main";

    /// <summary>
    /// Path.Join keeps the folder although Picture starts with a slash; Path.Combine would drop it.
    /// </summary>
    private readonly string _file = Path.Join(folder, Picture);

    public bool Exists => File.Exists(_file);

    public JsonObject Show(Form _) => Exists ? new() { ["imgPopup"] = address.TrimEnd('/') + Picture, ["url"] = Target } : new();

    /// <summary>
    /// Fails if the file is missing, so check Exists first.
    /// </summary>
    public Task SendPictureAsync(HttpContext context) => context.Response.SendFileAsync(_file);
}
