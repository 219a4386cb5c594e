using Corvelle.Engine;

namespace Corvelle;

/// <summary>The actions of the buttons around a choice of languages.</summary>
internal sealed class ChangeLanguage : Component
{
    /// <summary>The object of the <see cref="UI_Settings"/>.</summary>
    internal required SceneObject LanguagePopup;

    private UI_Settings? _settingsUI;

    /// <param name="newLangue">A code in upper case.</param>
    public void Change(string newLangue) => i18n.GetInstance().ChangeLanguage(newLangue);

    public void Open()
    {
        _settingsUI?.Show();
        Selection.Current = _settingsUI?._closeButton;
    }

    public void Close()
    {
        _settingsUI?.Hide();
        Selection.Current = UI_MenuButton.Instance?.Owner;
    }

    protected override void OnCreate() => _settingsUI = LanguagePopup.Get<UI_Settings>();
}
