/*
 * Changes drawing settings and unlock states, and shows the values that are in force. Show starts
 * a watch on the performance object, and Hide or destruction ends it; in between, OnFrame calls
 * UpdateGUI in each frame while the page is shown. The buttons' methods write to the shared
 * settings, Performance or Progression, and UpdateGUI reads the settings and the quality back from
 * there, so the controls also follow changes made elsewhere.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The page with the frame rate, the drawing quality and switches for parts of the stage. The switches, and what is unlocked here,
/// last until the app quits; nothing is sent to the game server.
/// </summary>
internal sealed partial class UI_DebugMenuSettingsWindow : UI_SelectionWindow
{
    /// <summary>
    /// Null until first needed. Measuring is costly, so the text is kept until unused assets are
    /// freed.
    /// </summary>
    private string? _memoryString;
    private IDisposable? _watch;

    private static ConfigSettingsAsset Settings => ConfigSettings.Settings;

    public override void Show()
    {
        // Show can be called again while the page is open; ??= then keeps the one watch, so that a
        // single Dispose ends it.
        _watch ??= Performance.Instance.Watch();
        UpdateGUI();
        base.Show();
    }

    public override void Hide()
    {
        StopWatching();
        base.Hide();
    }

    public void SetPerformanceLow() => SetPerformance(PerformanceQuality.LOW);

    public void SetPerformanceMedium() => SetPerformance(PerformanceQuality.MEDIUM);

    public void SetPerformanceHigh() => SetPerformance(PerformanceQuality.HIGH);

    /// <summary>Measures the frame rate and chooses the quality by it.</summary>
    public void SetPerformanceAuto()
    {
        Performance.Instance.StartFPSCheck(null);
        UpdateGUI();
    }

    public void SwitchFXState() => Settings.useFX = !Settings.useFX;

    public void SwitchHighlightCharacter() => Settings.useHighlightCharacters = !Settings.useHighlightCharacters;

    public void SwitchLooksState()
    {
        // The setting has to change before the quality is set, so that the shader is chosen by the
        // new value.
        Settings.useLooks = !Settings.useLooks;
        var performance = Performance.Instance;
        var quality = performance.Quality;
        performance.Quality = PerformanceQuality.AUTO;
        performance.Quality = quality;           // a change of the quality makes the stage choose its shader again
    }

    public void ClickOnUnloadUnusedAssets()
    {
        Log.Debug($"{_memoryString} before unload");
        Texture.FreeUnused();
        // Measured anew here, as UpdateGUI would go on showing the cached text.
        _memoryString = DescribeMemory();
        Log.Debug($"{_memoryString} after unload");
    }

    public void UnlockAllSecretScenesLocal() => SetSecretScenes(unlocked: true);

    public void LockAllSecretScenesLocal() => SetSecretScenes(unlocked: false);

    public void UnlockAllSideStoriesLocal()
    {
        foreach (var story in Progression.Instance.SideStories ?? [])
            story.Unlock(updateUIAndNotification: true);
    }

    protected override void OnFrame()
    {
        if (IsShown)
            UpdateGUI();
    }

    /// <summary>
    /// Covers a page that is destroyed without having been hidden.
    /// </summary>
    protected override void OnDestroy()
    {
        StopWatching();
        base.OnDestroy();
    }

    private static void SetSecretScenes(bool unlocked)
    {
        foreach (var scene in Progression.Instance.GetAllSecretScenes() ?? [])
            scene.SetUnlockState(unlocked, notify: true);
    }

    private static string DescribeMemory() => $"{GetMemoryMB()} MB memory";

    /// <summary>
    /// Counts managed memory only and forces a full collection first. 52,428,800 bytes give "50.0".
    /// </summary>
    private static string GetMemoryMB() => (GC.GetTotalMemory(forceFullCollection: true) / 1024f / 1024).ToString("0.0", CultureInfo.InvariantCulture);

    /// <summary>
    /// UpdateGUI calls this in each frame, so a button that already has the right state is left
    /// alone.
    /// </summary>
    private static void Mark(TabButton button, bool isOn)
    {
        if (button.IsSelected == isOn)
            return;
        if (isOn)
            button.Select(displayWindow: true);
        else
            button.Unselect(hideWindow: true);
    }

    private void SetPerformance(PerformanceQuality quality)
    {
        Performance.Instance.Quality = quality;
        UpdateGUI();
    }

    private void StopWatching()
    {
        _watch?.Dispose();
        _watch = null;
    }

    private void UpdateGUI()
    {
        if (Settings is not { testBuild: true, debugToolsOnTest: true })
            return;
        var performance = Performance.Instance;
        string quality = $"{performance.Quality}";
        if (_performanceTabs.CurrentButtonSelected?.ID != quality)
            _performanceTabs.SelectButton(quality);
        _fpsLabel.Text = performance.CurrentFPS.ToString(CultureInfo.InvariantCulture);
        _lastAverageFpsLabel.Text = performance.LastAverageFPS.ToString(CultureInfo.InvariantCulture);
        _memoryUsageLabel.Text = _memoryString ??= DescribeMemory();
        Mark(_useFXBtn, Settings.useFX);
        Mark(_looksBtn, Settings.useLooks);
        Mark(_highlightCharsBtn, Settings.useHighlightCharacters);
    }
}
