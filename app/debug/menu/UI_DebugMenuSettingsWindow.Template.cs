using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

internal sealed partial class UI_DebugMenuSettingsWindow
{
    internal readonly TabsWidget _performanceTabs = new();
    internal readonly TabButton _useFXBtn = new(), _highlightCharsBtn = new(), _looksBtn = new();
    internal readonly Label _fpsLabel = Value(), _lastAverageFpsLabel = Value(), _memoryUsageLabel = Value();
    internal readonly Label _deviceSupportLabel = new() { Style = Look.Note, Text = DescribeGraphics() };

    public SceneObject Content() => DebugParts.Page(Look.Column("Settings", Look.Tight,
        DebugParts.Switch("Effects", _useFXBtn, SwitchFXState),
        DebugParts.Switch("Looks", _looksBtn, SwitchLooksState),
        DebugParts.Switch("Who listens is darker", _highlightCharsBtn, SwitchHighlightCharacter),
        DebugParts.Choice("Quality", _performanceTabs,
            (nameof(PerformanceQuality.AUTO), "Measure", SetPerformanceAuto), (nameof(PerformanceQuality.LOW), "Low", SetPerformanceLow),
            (nameof(PerformanceQuality.MEDIUM), "Medium", SetPerformanceMedium), (nameof(PerformanceQuality.HIGH), "High", SetPerformanceHigh)),
        DebugParts.Row(new Label { Text = "Frames a second" }, Look.Words(_fpsLabel)),
        DebugParts.Row(new Label { Text = "In the last check" }, Look.Words(_lastAverageFpsLabel)),
        DebugParts.Row(new Label { Text = "Without pictures" }, Look.Words(_memoryUsageLabel)),
        Look.Button("Free what is unused", ClickOnUnloadUnusedAssets),
        Look.Button("Unlock all secret scenes", UnlockAllSecretScenesLocal),
        Look.Button("Lock all secret scenes", LockAllSecretScenesLocal),
        Look.Button("Unlock all bonus stories", UnlockAllSideStoriesLocal),
        Look.Words(_deviceSupportLabel)));

    private static Label Value() => new() { Style = DebugParts.Line };

    /// <summary>The processor draws: there is no device with a memory and shaders of its own.</summary>
    private static string DescribeGraphics() => $"""
        graphicsDeviceType : Processor
        graphicsDeviceVersion : Skia {SkiaSharpVersion.Native}
        graphicsMemorySize : 0
        graphicsShaderLevel : 0
        supports32bitsIndexBuffer : False
        supportsComputeShaders : False
        """;
}
