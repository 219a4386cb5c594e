using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Deletes downloaded content when the game server requests it. Each request has an id, and is carried out once.</summary>
internal sealed class CacheHandler : VantorComponent
{
    private const string Everything = "*";
    private const int None = -1;

    // Seconds
    private const double ToRead = 2;
    private const double BeforeAlert = 0.5;

    private string _clearMode = Everything;
    private int _clearId = None;

    public static CacheHandler Instance => GetOrCreate<CacheHandler>();

    /// <summary>Whether the server has requested a deletion that hasn't started yet.</summary>
    public bool IsReadyToClearCache { get; private set; }

    /// <param name="node">An id ("12"), or a kind of content and an id ("sound:13").</param>
    public void HandleCacheJSON(Json node)
    {
        string[] fields = node.Text?.Split(':') ?? [];
        var (mode, id) = fields is [var kind, var number, ..] ? (kind, number) : (Everything, fields.FirstOrDefault());
        if (!int.TryParse(id, CultureInfo.InvariantCulture, out int order) || order < 1 || order == MyPrefs.GetInt(VantorPrefs.CLEARCACHE_LAST_ID))
            return;
        (_clearMode, _clearId, IsReadyToClearCache) = (mode, order, true);
    }

    /// <summary>Deletes the content, and reloads the scene if it may show some of it.</summary>
    /// <param name="whenOver">Called after the deletion, also if it has failed.</param>
    public void ClearCache(Action? whenOver = null) => StartRoutine(nameof(Clear), Clear(whenOver));

    /// <summary>Call when the reader wants to delete downloads: asks for confirmation first.</summary>
    /// <param name="callback">Called when she has confirmed.</param>
    public void RequestClearCache(Action? callback) => UI_Confirm.Instance?.Display(() =>
    {
        ClearCache();
        callback?.Invoke();
    }, i18n.Translate("CLEARCACHE_VALIDATION_DESC"));

    protected override void OnCreate()
    {
        Scenes.Instance.ActiveChanged += Forget;
        WhenDestroyed(() => Scenes.Instance.ActiveChanged -= Forget);
    }

    private static ContentManager.ContentType? KindOf(string mode) => Path.GetExtension(mode) switch
    {
        ".json" or ".csv" => ContentManager.ContentType.Text,
        ".ogg" => ContentManager.ContentType.Audio,
        ".pvr" or ".png" or ".jpg" => ContentManager.ContentType.Texture,
        _ when mode.Contains("texture") || mode.Contains("sprite") => ContentManager.ContentType.Texture,
        _ when mode.Contains("text") => ContentManager.ContentType.Text,
        _ when mode.Contains("sound") => ContentManager.ContentType.Audio,
        _ => null,
    };

    /// <returns>False if some files couldn't be deleted, or if the kind of content is unknown.</returns>
    private static bool Delete(string mode)
    {
        var kind = KindOf(mode);
        if (kind == null && mode != Everything)
            return false;
        try
        {
            foreach (string folder in LocalContentManager.FindFoldersWithoutLists())
            {
                if (kind is { } one)
                    ContentManager.Instance.DeleteLocalCDNDirectoryForFileType(folder, one);
                else
                    ContentManager.Instance.DeleteLocalCDNDirectory(folder);
            }
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception.Message, exception.StackTrace);
            return false;
        }
    }

    /// <summary>Drops the request when the scene changes. The server has to send it again.</summary>
    private void Forget(Scene? before, Scene now) => Reset();

    private void Reset() => (_clearMode, _clearId, IsReadyToClearCache) = (Everything, None, false);

    private async Coroutine Clear(Action? whenOver)
    {
        var (mode, id) = (_clearMode, _clearId);
        Reset();
        var screen = UI_ClearCache.Instance;
        screen?.Show();
        bool isCleared = Delete(mode);
        if (isCleared)
        {
            if (id > 0)
                MyPrefs.SetInt(VantorPrefs.CLEARCACHE_LAST_ID, id);
            Log.Debug($"Cache has been cleared. Mode: {mode} Id: {id}");
        }
        whenOver?.Invoke();
        if (!isCleared)
        {
            screen?.Hide();
            await Wait.Seconds(BeforeAlert);
            UI_Alert.StaticDisplay(null, i18n.Translate("ERROR_OCCURED_DEVICE"));
        }
        else if (screen != null)                 // the splash screen uses no downloaded content
        {
            await Wait.Seconds(ToRead);
            SceneService.Instance.ReloadScene(null);
        }
    }
}
