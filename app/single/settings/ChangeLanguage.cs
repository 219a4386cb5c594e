using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the buttons around a choice of languages do.</summary>
internal sealed class ChangeLanguage : Component
{
    /// <summary>Carries the settings.</summary>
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
