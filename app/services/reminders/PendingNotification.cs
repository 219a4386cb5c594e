using Corvelle.Engine;

namespace Corvelle;

/// <summary>A notification that isn't due yet.</summary>
internal sealed class PendingNotification(LocalNotification notification)
{
    public LocalNotification Notification => notification;

    /// <summary>Whether it is scheduled again at the next start of the app.</summary>
    public bool Reschedule { get; set; }
}
