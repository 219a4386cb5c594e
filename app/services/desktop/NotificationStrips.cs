/*
 * Keeps one column of strips on a DeviceSheet and adds a strip for each notification it is told
 * about. Tell creates the column when there is none; Dismiss removes the strips that match a
 * condition. A strip also removes itself when its time is over. The column stays when its last
 * strip has gone, so the sheet isn't empty, survives and is used again.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows notifications that the desktop couldn't show: each as a strip in the corner of the window, for some seconds or until it is closed.</summary>
internal sealed class NotificationStrips : Component, ISingleton<NotificationStrips>
{
    private const float Width = 656, Height = 144, IconSize = 88;
    private const double TimeToRead = 12;

    public static void Tell(LocalNotification notification)
    {
        if (Services.Find<NotificationStrips>() == null)
            DeviceSheet.Open(Build());
        // Found again after Open, which registers the new column; this relies on it being
        // available at once.
        Services.Find<NotificationStrips>()!.Add(notification);
    }

    public static void Dismiss(Predicate<LocalNotification> which)
    {
        // Works on a copy, as destroying strips changes the tree that is searched. If no
        // notification has been shown yet, there is nothing to do.
        foreach (var strip in Services.Find<NotificationStrips>()?.Owner.GetBelow<Strip>().ToArray() ?? [])
        {
            if (which(strip.Notification))
                strip.Owner.Destroy();
        }
    }

    private static SceneObject Build() => Theme.Column("Notifications", Theme.CardGap).Filling()
        .Arranged(widths: ChildSize.Preferred, alignment: new(1), padding: new(Theme.GroupGap)).With(new NotificationStrips());

    private static SceneObject Image()
    {
        var icon = Theme.Image(IconName.Lamp, 56, Theme.Saltlight.Accent).Filling();
        return new SceneObject("Image") { Components = { Theme.Background(Theme.FieldCorner, Theme.Saltlight.Background) }, Children = { icon } }
            .Sized(IconSize, IconSize);
    }

    private void Add(LocalNotification notification)
    {
        // A notification without a title of its own repeats its body there. The app's name is
        // shown instead, so that the same words don't appear twice.
        string title = notification.Title == notification.Body ? ConfigSettings.Settings.appDisplayName : notification.Title;
        // The close button removes the strips whose notification equals this one. The strip starts
        // transparent and is faded in by the tween.
        var strip = Theme.Row("Notification", Theme.CardGap, Image(),
            Theme.Column("Words", 0,
                Theme.Text(title, Theme.CardTitle with { MaxLines = 1 }, "Title"),
                Theme.Text(notification.Body, Theme.Note.InLines(2) with { Font = Theme.Regular }))
                    .With(new LayoutElement { FlexibleWidth = 1, MinWidth = 0 }),
            Theme.IconButton("CloseNotification", IconName.Close, () => Dismiss(other => other == notification), ButtonKind.Words, Theme.SmallHeight))
                .Sized(Width, Height).Arranged(widths: ChildSize.Fit, padding: new(Theme.CardGap, Theme.SmallGap))
                .With(OuterEffect.Shadow(Theme.CardCorner), Theme.PanelBackground(corner: Theme.CardCorner), new CanvasGroup { Alpha = 0 },
                    new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime, _handleInteractableStatus = false, _playOnEnable = true },
                    new Strip(notification));
        Owner.Children.Add(strip);
    }

    /// <summary>
    /// Ties a strip to its notification, so that Dismiss can find it, and limits its life: the time
    /// to read counts from its first frame.
    /// </summary>
    private sealed class Strip(LocalNotification notification) : Component
    {
        public LocalNotification Notification => notification;

        protected override void OnFirstFrame() => StartRoutine(Leave());

        private async Coroutine Leave()
        {
            await Wait.Seconds(TimeToRead);
            Owner.Destroy();
        }
    }
}
