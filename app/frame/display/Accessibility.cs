using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader chose about the size of the interface, the speed of the text and the avatar. -1 is no choice yet.</summary>
internal sealed class Accessibility : IStartable
{
    private int _uiSizeMode;
    private int _typewriterSpeedMode;
    private int _avatarDisplayMode;

    public event Callback? OnChangeEvent;

    public static Accessibility Instance => Services.Get<Accessibility>();

    public int UISizeMode
    {
        get => _uiSizeMode;
        set => Keep(out _uiSizeMode, value, VantorPrefs.ACCESSIBILITY_UI_SIZE);
    }

    public int TypeWriterSpeedMode
    {
        get => _typewriterSpeedMode;
        set => Keep(out _typewriterSpeedMode, value, VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED);
    }

    public int AvatarDisplayMode
    {
        get => _avatarDisplayMode;
        set => Keep(out _avatarDisplayMode, value, VantorPrefs.ACCESSIBILITY_AVATAR_DISPLAY);
    }

    public void Start()
    {
        _uiSizeMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_UI_SIZE, -1);
        _typewriterSpeedMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED, -1);
        _avatarDisplayMode = MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_AVATAR_DISPLAY, -1);
    }

    private void Keep(out int mode, int value, string key)
    {
        mode = value;
        MyPrefs.SetInt(key, value);
        OnChangeEvent?.Invoke();
    }
}
