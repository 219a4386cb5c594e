using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// What the reader chose about the size of the interface, the speed of the text and the avatar: each the number of an option, -1 for no choice yet.
/// What the options mean stands in the configuration and is read here too.
/// </summary>
internal sealed class Accessibility : IStartable
{
    private const int Unset = -1;

    private Json _rootJson = Json.None;
    private int _uiSizeMode;
    private int _typewriterSpeedMode;
    private int _avatarDisplayMode;

    /// <summary>A choice was made, perhaps the same again. Defaults are filled in silently.</summary>
    public event Callback? OnChangeEvent;

    public static Accessibility Instance => Services.Get<Accessibility>();

    /// <summary>The configuration is there.</summary>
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

    /// <param name="callback">Comes at once when the configuration is there already.</param>
    public void LoadJson(Callback callback) => VantorComponent.GetConfigRootJSONNode(root =>
    {
        if (!IsLoaded)
            TakeNode(root["accessibility"]);
        callback();
    });

    /// <returns>-1 for what isn't there.</returns>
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
