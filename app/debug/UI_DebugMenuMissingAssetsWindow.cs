/*
 * Shows the list of missing assets as one coloured text and optionally asks to be opened when the
 * list changes. Content builds the label and buttons; after the first frame, and only with the
 * debug tools on, a routine connects the page to the shared stacktrace. From then on each change
 * event rebuilds the whole text from the stacktrace's list, so the page keeps no copy of the
 * entries.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page that lists the assets which the story uses but which don't exist.</summary>
internal sealed class UI_DebugMenuMissingAssetsWindow : UI_SelectionWindow
{
    private const string Missing = $"<color={Theme.Missing}>", Suggested = $"<color={Theme.Suggested}>",
        NoneSuggested = $"<color={Theme.Even}>", End = "</color>";

    internal Label? _label;
    internal TabButton? _autoOpenTabButton;

    /// <summary>Called when the list has changed and the page is set to open by itself.</summary>
    internal Action? _onNewMissingAssetAddedEvent;

    internal NotificationWidget? _notificationWidget;
    private readonly StringBuilder _strBuilder = new();
    /// <summary>
    /// Null until Follow has connected the page, and for good if HasTools is false. Clearing,
    /// searching and drawing then leave the list alone.
    /// </summary>
    private RuntimeMissingAssetsStacktrace? _missingAssetsStacktrace;
    /// <summary>
    /// Set by the first search and not reset, so assets added later also get a suggestion or "no
    /// suggestion found".
    /// </summary>
    private bool _suggestionsCollected;
    private bool _autoOpenOnNewItem;

    public bool AutoOpen => _autoOpenOnNewItem;

    private static bool HasTools => ConfigSettings.Settings is { testBuild: true, debugToolsOnTest: true };

    public SceneObject Content()
    {
        _label = new Label { Style = Theme.Body };
        _autoOpenTabButton = new TabButton();
        return DebugParts.Page(
            Theme.Column("Lines", 0, Theme.Text(_label)),
            DebugParts.Switch("Open at each new one", _autoOpenTabButton, ToggleAutoOpen),
            Theme.Buttons(Theme.Button("Clear", ClearMissingAssetsList), Theme.Button("Suggestions", SearchSuggestionsForAll)));
    }

    public override void Show()
    {
        UpdateAutoOpen();
        if (_notificationWidget != null)
            _missingAssetsStacktrace?.ClearNotifications();
        base.Show();
    }

    public void ToggleAutoOpen()
    {
        _autoOpenOnNewItem = !_autoOpenOnNewItem;
        UpdateAutoOpen();
    }

    public void ClearMissingAssetsList() => _missingAssetsStacktrace?.ClearList();

    public void SearchSuggestionsForAll()
    {
        _suggestionsCollected = true;
        _missingAssetsStacktrace?.SearchAllSuggestions();
        OnNewEventHandler();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (!HasTools)
            return;
        _notificationWidget?.AddNotificationsHandler(RuntimeMissingAssetsStacktrace.Instance.NotificationsHandler);
        VantorRoutineHost.Start(Follow());
    }

    private async Coroutine Follow()
    {
        await Wait.Seconds(1);
        // The page may have been destroyed during the wait; subscribing then would tie a dead page
        // to the shared stacktrace.
        if (!Alive(this))
            return;
        _missingAssetsStacktrace = RuntimeMissingAssetsStacktrace.Instance;
        _missingAssetsStacktrace.OnNewMissingAssetAddedEvent += OnNewEventHandler;
        // Draws the assets that were reported before the subscription, as no event will come for
        // them.
        OnNewEventHandler();
    }

    private void UpdateAutoOpen()
    {
        if (_autoOpenOnNewItem)
            _autoOpenTabButton?.Select(displayWindow: true);
        else
            _autoOpenTabButton?.Unselect(hideWindow: true);
    }

    private void OnNewEventHandler()
    {
        if (_label == null || _missingAssetsStacktrace?.MissingAssets is not { } missing)
            return;
        // This colour stays open around all rows, while a suggestion opens and closes its own
        // inside it. The last End closes this one.
        _strBuilder.Append(Missing);
        foreach (var asset in missing)
        {
            _strBuilder.Append(asset);
            if (_suggestionsCollected)
                _strBuilder.Append(asset.HasSuggestions ? Suggested + asset.ToStringSuggestions() : NoneSuggested + "no suggestion found").Append(End);
            _strBuilder.Append('\n');
        }
        _label.Text = _strBuilder.Append(End).ToString();
        // The builder is reused, so without this the next text would begin with the old list.
        _strBuilder.Clear();
        if (_autoOpenOnNewItem)
            _onNewMissingAssetAddedEvent?.Invoke();
    }
}
