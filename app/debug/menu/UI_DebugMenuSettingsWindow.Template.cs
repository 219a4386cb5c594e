/*
 * Lays out the settings page as one column of switches, quality choices, readouts and buttons, and
 * holds the controls that UpdateGUI keeps current. A click goes straight to the method that
 * changes the setting; UpdateGUI then writes the readouts and marks the buttons from the state
 * that is really in force.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

internal sealed partial class UI_DebugMenuSettingsWindow
{
    internal readonly TabsWidget _performanceTabs = new();
    internal readonly TabButton _useFXBtn = new(), _highlightCharsBtn = new(), _looksBtn = new();
    internal readonly Label _fpsLabel = Value(), _lastAverageFpsLabel = Value(), _memoryUsageLabel = Value();
    /// <summary>
    /// Written once when the page is created, and not refreshed by UpdateGUI.
    /// </summary>
    internal readonly Label _deviceSupportLabel = new() { Style = Theme.Note, Text = DescribeGraphics() };

    /// <summary>
    /// The IDs of the quality choices have to be the names of the enum values, because UpdateGUI
    /// turns the current quality into text and selects the tab with that ID: LOW selects "LOW",
    /// whatever its caption says.
    /// </summary>
    public SceneObject Content() => DebugParts.Page(Theme.Column("Settings", Theme.SmallGap,
        DebugParts.Switch("Effects", _useFXBtn, SwitchFXState),
        DebugParts.Switch("Looks", _looksBtn, SwitchLooksState),
        DebugParts.Switch("Who listens is darker", _highlightCharsBtn, SwitchHighlightCharacter),
        DebugParts.Choice("Quality", _performanceTabs,
            (nameof(PerformanceQuality.AUTO), "Measure", SetPerformanceAuto), (nameof(PerformanceQuality.LOW), "Low", SetPerformanceLow),
            (nameof(PerformanceQuality.MEDIUM), "Medium", SetPerformanceMedium), (nameof(PerformanceQuality.HIGH), "High", SetPerformanceHigh)),
        DebugParts.Row(new Label { Text = "Frames a second" }, Theme.Text(_fpsLabel)),
        DebugParts.Row(new Label { Text = "In the last check" }, Theme.Text(_lastAverageFpsLabel)),
        DebugParts.Row(new Label { Text = "Without pictures" }, Theme.Text(_memoryUsageLabel)),
        Theme.Button("Free what is unused", ClickOnUnloadUnusedAssets),
        Theme.Button("Unlock all secret scenes", UnlockAllSecretScenesLocal),
        Theme.Button("Lock all secret scenes", LockAllSecretScenesLocal),
        Theme.Button("Unlock all bonus stories", UnlockAllSideStoriesLocal),
        Theme.Text(_deviceSupportLabel)));

    private static Label Value() => new() { Style = DebugParts.Line };

    /// <summary>Describes the graphics device. The CPU does all drawing, so there is no graphics memory and there are no GPU shaders.</summary>
    private static string DescribeGraphics() => $"""
        graphicsDeviceType : Processor
        graphicsDeviceVersion : Skia {SkiaSharpVersion.Native}
        graphicsMemorySize : 0
        graphicsShaderLevel : 0
        supports32bitsIndexBuffer : False
        supportsComputeShaders : False
        """;
}
