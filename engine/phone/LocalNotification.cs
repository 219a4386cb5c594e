namespace Corvelle.Engine;

/// <summary>A notification that the system shows to the reader, even while the window is minimised.</summary>
public sealed record LocalNotification
{
    public int? Id { get; set; }

    public string Title { get; set; } = "";

    public string Body { get; set; } = "";

    public string Subtitle { get; set; } = "";

    public string Data { get; set; } = "";

    /// <summary>The id of its channel; empty for the first one.</summary>
    public string Group { get; set; } = "";

    /// <summary>The number on the app's icon.</summary>
    public int? BadgeNumber { get; set; }

    /// <summary>In the reader's time zone; null for immediate delivery.</summary>
    public DateTime? DeliveryTime { get; set; }

    /// <summary>True after it has been passed to <see cref="NotificationCenter.Schedule"/>.</summary>
    public bool Scheduled { get; set; }

    /// <summary>The path of a built-in picture, as for <see cref="LargeIcon"/>.</summary>
    public string SmallIcon { get; set; } = "";

    public string LargeIcon { get; set; } = "";
}
