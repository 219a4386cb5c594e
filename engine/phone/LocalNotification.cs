namespace Corvelle.Engine;

/// <summary>A few words for a reader who is somewhere else.</summary>
public sealed record LocalNotification
{
    public int? Id { get; set; }

    public string Title { get; set; } = "";

    public string Body { get; set; } = "";

    public string Subtitle { get; set; } = "";

    public string Data { get; set; } = "";

    /// <summary>The id of its channel; empty for the first one.</summary>
    public string Group { get; set; } = "";

    /// <summary>What the app's icon counts.</summary>
    public int? BadgeNumber { get; set; }

    /// <summary>By the reader's clock; none: at once.</summary>
    public DateTime? DeliveryTime { get; set; }

    /// <summary>The system has it.</summary>
    public bool Scheduled { get; set; }

    /// <summary>Built-in pictures.</summary>
    public string SmallIcon { get; set; } = "";

    public string LargeIcon { get; set; } = "";
}
