namespace Corvelle;

/// <summary>The distance of a figure, which the end of its name gives, for example "mara_happy_closeup".</summary>
internal sealed class ZoomParameters
{
    // In the order of the modes, which are used as index.
    private static readonly Distance[] _distances =
    [
        new("", 1, -2.5f, 0), new("zoom", 1.5f, -6, 5000), new("dezoom", 0.7f, -1, -5000), new("closeup", 2, -8.9f, 7000), new("medium", 1.2f, -4, 2500),
    ];

    private static readonly ZoomMode[] _named = [ZoomMode.ZOOM, ZoomMode.DEZOOM, ZoomMode.CLOSE_UP_SHOT, ZoomMode.MEDIUM_SHOT];

    public ZoomParameters(string? assetName) => SetAssetName(assetName);

    public enum ZoomMode { NORMAL, ZOOM, DEZOOM, CLOSE_UP_SHOT, MEDIUM_SHOT }

    public ZoomMode Zoom { get; private set; }

    public float ZoomScaleValue => Of(Zoom).Scale;

    /// <summary>Vertical position of the figure, in stage units. It keeps the head at the same height for each distance.</summary>
    public float ZoomYOffsetValue => Of(Zoom).Height;

    /// <summary>Brings nearer figures in front of the others.</summary>
    public int SortingOrderOffset => Of(Zoom).Order;

    /// <summary>The end of a name for this mode, without "_".</summary>
    public static string GetSuffix(ZoomMode mode) => Of(mode).Suffix;

    public static string RemoveZoomParameterInName(string? name) =>
        _named.Aggregate(name ?? "", static (rest, mode) => rest.Replace($"_{GetSuffix(mode)}", ""));

    /// <summary>If the name contains several modes, the last one is used, in the order of the enum.</summary>
    public void SetAssetName(string? assetName) =>
        Zoom = _named.LastOrDefault(mode => assetName?.Contains($"_{GetSuffix(mode)}") == true);

    private static Distance Of(ZoomMode mode) => _distances.ElementAtOrDefault((int)mode) ?? new("", 1, 0, 0);

    private sealed record Distance(string Suffix, float Scale, float Height, int Order);
}
