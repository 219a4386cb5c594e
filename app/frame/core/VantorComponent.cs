using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The base of every component of the app. Beside the engine's moments it has three that its owner calls by hand,
/// and three that tell of a change once they are registered for.
/// </summary>
internal abstract class VantorComponent : Component
{
    public virtual void ManualStart() { }

    public virtual void ManualStop() { }

    public virtual void ManualUpdate() { }

    protected virtual void OnCurrentActiveProfileChangeEventHandler() { }

    protected virtual void OnLocalizeEventHandler() { }

    protected virtual void OnAccessibilityChangeEventHandler() { }

    protected void RegisterOnCurrentActiveProfileChangeEvent() => SavesManager.Instance.onSwitchActiveProfile += OnCurrentActiveProfileChangeEventHandler;

    protected void UnregisterOnCurrentActiveProfileChangeEvent() => SavesManager.Instance.onSwitchActiveProfile -= OnCurrentActiveProfileChangeEventHandler;

    protected void RegisterOnLocalizeEvent() => i18n.GetInstance().OnLanguageChangeEvent += OnLocalizeEventHandler;

    protected void UnregisterOnLocalizeEvent() => i18n.GetInstance().OnLanguageChangeEvent -= OnLocalizeEventHandler;

    protected void RegisterOnAccessibilityChangeEvent() => Accessibility.Instance.OnChangeEvent += OnAccessibilityChangeEventHandler;

    protected void UnregisterOnAccessibilityChangeEvent() => Accessibility.Instance.OnChangeEvent -= OnAccessibilityChangeEventHandler;
}
