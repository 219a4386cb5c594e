/*
 * Pairs three change events with empty handlers that a subclass overrides. Unlike in
 * VantorComponent, overriding isn't enough: the subclass must also call the matching register
 * method, and later the unregister method.
 */
namespace Corvelle;

/// <summary>The base of plain objects that follow the reader's profile, language or accessibility choices.</summary>
internal abstract class VantorObject
{
    protected virtual void OnCurrentActiveProfileChangeEventHandler() { }

    protected virtual void OnLocalizeEventHandler() { }

    protected virtual void OnAccessibilityChangeEventHandler() { }

    protected void RegisterOnCurrentActiveProfileChangeEvent() => SavesManager.Instance.onSwitchActiveProfile += OnCurrentActiveProfileChangeEventHandler;

    protected void UnregisterOnCurrentActiveProfileChangeEvent() => SavesManager.Instance.onSwitchActiveProfile -= OnCurrentActiveProfileChangeEventHandler;

    protected void RegisterOnLocalizeEvent() => i18n.GetInstance().OnLanguageChangeEvent += OnLocalizeEventHandler;

    protected void UnregisterOnLocalizeEvent() => i18n.GetInstance().OnLanguageChangeEvent -= OnLocalizeEventHandler;

    /// <summary>
    /// Doesn't unregister first, so after two calls the handler runs twice per change, and one
    /// unregistration removes one of them.
    /// </summary>
    protected void RegisterOnAccessibilityChangeEvent() => Accessibility.Instance.OnChangeEvent += OnAccessibilityChangeEventHandler;

    /// <summary>
    /// Until this runs, the event's delegate keeps this object reachable.
    /// </summary>
    protected void UnregisterOnAccessibilityChangeEvent() => Accessibility.Instance.OnChangeEvent -= OnAccessibilityChangeEventHandler;
}
