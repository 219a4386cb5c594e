using Corvelle.Engine;

namespace Corvelle;

/// <summary>A notification that waits for its time.</summary>
internal sealed class PendingNotification(LocalNotification notification)
{
    public LocalNotification Notification => notification;

    /// <summary>It is set again at the next start of the app.</summary>
    public bool Reschedule { get; set; }
}
