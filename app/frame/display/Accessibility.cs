using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The reader's settings for interface size, text speed and avatar. Each is the number of an option, or -1 until she has chosen one or the default is loaded.
/// The meaning of the options is read from the configuration.
/// </summary>
internal sealed class Accessibility : IStartable
{
    private const int Unset = -1;

    private Json _rootJson = Json.None;
    private int _uiSizeMode;
    private int _typewriterSpeedMode;
    private int _avatarDisplayMode;

    /// <summary>Raised when the reader has chosen an option, even if it is the same as before. It isn't raised for defaults.</summary>
    public event Callback? OnChangeEvent;

    public static Accessibility Instance => Services.Get<Accessibility>();

    /// <summary>True once the configuration is loaded.</summary>
    public bool IsLoaded => _rootJson.HasValue;

    public int UISizeMode
    {
        get => _uiSizeMode;
        set => Choose(out _uiSizeMode, value, VantorPrefs.ACCESSIBILITY_UI_SIZE);
    }

    public int TypeWriterSpeedMode
    {
        get => _typewriterSpeedMode;
        set => Choose(out _typewriterSpeedMode, value, VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED);
    }

    public int AvatarDisplayMode
    {
        get => _avatarDisplayMode;
        set => Choose(out _avatarDisplayMode, value, VantorPrefs.ACCESSIBILITY_AVATAR_DISPLAY);
    }

    public void Start()
    {
        _uiSizeMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_UI_SIZE, Unset);
        _typewriterSpeedMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED, Unset);
        _avatarDisplayMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_AVATAR_DISPLAY, Unset);
        LoadJson(FillDefaults);
    }

    public void TriggerOnChangeEvent() => OnChangeEvent?.Invoke();

    /// <param name="callback">Called immediately if the configuration is already loaded.</param>
    public void LoadJson(Callback callback) => VantorComponent.GetConfigRootJSONNode(root =>
    {
        if (!IsLoaded)
            TakeNode(root["accessibility"]);
        callback();
    });

    /// <returns>-1 if the key doesn't exist.</returns>
    public int GetInt(string key) => _rootJson[key].Int ?? Unset;

    public string? GetString(string key) => _rootJson[key].Text;

    public bool GetBool(string key) => _rootJson[key].Flag ?? false;

    /// <summary>The numbers of a list; what else is in it is left out.</summary>
    public List<int> GetIntList(string key) => _rootJson[key] is { Kind: JsonKind.List } list
        ? [.. list.Items.Where(item => item.Kind == JsonKind.Number).Select(item => (int)(item.Number ?? 0))]
        : [];

    private void TakeNode(Json accessibility)
    {
        string flavour = ConfigSettings.Settings.aioBuild ? "aio" : "std";
        _rootJson = accessibility[flavour];
        if (!accessibility.HasValue)
            Log.Error("accessibility node not found");
        else if (!IsLoaded)
            Log.Error("There is no node for the current platform :", flavour);
    }

    private void FillDefaults()
    {
        if (!IsLoaded)
            return;
        Fill(ref _uiSizeMode, "ui_size_default", VantorPrefs.ACCESSIBILITY_UI_SIZE);
        Fill(ref _typewriterSpeedMode, "typewriter_speed_default", VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED);
        Fill(ref _avatarDisplayMode, "avatar_display_default", VantorPrefs.ACCESSIBILITY_AVATAR_DISPLAY);
    }

    private void Fill(ref int mode, string parameter, string key)
    {
        if (mode != Unset)
            return;
        mode = GetInt(parameter);
        MyPrefs.SetInt(key, mode);
    }

    private void Choose(out int mode, int value, string key)
    {
        mode = value;
        MyPrefs.SetInt(key, value);
        OnChangeEvent?.Invoke();
    }
}
