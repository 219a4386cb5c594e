using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks for another language when the book is not written in the reader'\''s.</summary>
internal sealed class UI_PopupTranslations : VantorUI
{
    public static UI_PopupTranslations? Instance => Services.Find<UI_PopupTranslations>();

    private Action<bool>? _userCallback;

    /// <param name="userInputCallback">Gets whether a language was chosen.</param>
    public void ShowWithInputCallback(Action<bool> userInputCallback)
    {
        _userCallback = userInputCallback;
        Show();
    }

    public void UI_Cancel()
    {
        Hide();
        _userCallback?.Invoke(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
