using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives the canvas the size that the reader chose for the interface: the more units, the smaller everything is.</summary>
internal sealed class AccessibilityCanvasScalerProcessScript : UIProcessScript
{
    private const int NormalSize = 1;

    internal CanvasScaler? _canvasScaler;

    public override void LaunchProcess() => StartRoutine(nameof(Scale), Scale());

    protected override void OnCreate() => LaunchProcess();

    protected override void OnAccessibilityChangeEventHandler() => LaunchProcess();

    private async Coroutine Scale()
    {
        var accessibility = Accessibility.Instance;
        await Wait.Until(() => accessibility.IsLoaded);
        if ((_canvasScaler ??= Owner.Get<CanvasScaler>()) is not { } scaler)
            return;
        int mode = accessibility.UISizeMode == -1 ? NormalSize : accessibility.UISizeMode;
        string way = SafeArea.IsLandscape ? "landscape" : "portrait";
        var (widths, heights) = (accessibility.GetIntList($"ui_sizes_x_{way}"), accessibility.GetIntList($"ui_sizes_y_{way}"));
        if (widths.Count != heights.Count || mode < 0 || mode >= widths.Count || widths[mode] < 1 || heights[mode] < 1)
            return;
        // In both orientations, the x lists contain the short side of the canvas. The canvas keeps its orientation.
        bool isWide = scaler.Reference.X > scaler.Reference.Y;
        scaler.Reference = isWide ? new(heights[mode], widths[mode]) : new(widths[mode], heights[mode]);
    }
}
