using Corvelle.Engine;

namespace Corvelle;

/// <summary>Texts by their content path.</summary>
internal static class TextContentHandler
{
    /// <summary>Waits until content can be asked for, then hands over the text, or none.</summary>
    public static IEnumerator<Wait> GetResource(string path, Action<string?> callback)
    {
        yield return Wait.Until(() => VersionManager.Instance.IsFullyInitialized);
        string? text = Resources.Instance.Text(path);
        if (text == null)
            LogManager.Instance.Log(nameof(TextContentHandler), LogLevel.ERROR, "Asset can't be found", path);
        callback(text);
    }
}
