using Corvelle.Engine;

namespace Corvelle;

/// <summary>One tutorial card: a title, some paragraphs, a picture and perhaps a button.</summary>
internal sealed class TutorialInfos(Json node)
{
    /// <summary>In upper case, as in the keys of its texts.</summary>
    public string MachineName { get; } = (node["m_name"].Text ?? "no name").ToUpperInvariant();

    /// <summary>The action of the button; null if there is no button.</summary>
    public string? Action { get; } = node["action"].Text;

    public string DisplayTitle => TextOf("TITLE");

    /// <summary>The paragraphs; null if there is no text.</summary>
    public string[]? DisplayDescription => TextOf("DESC").CorvelleSplit();

    public string ActionLabel => TextOf("ACTION");

    public void GetAsyncImage(Action<Sprite?> callback) =>
        Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("tutorials_image", MachineName.ToLowerInvariant()), callback);

    private string TextOf(string part) => i18n.Translate($"TUTO_{MachineName}_{part}");
}
