using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells what the desktop hasn't told: a strip for each notification, in the corner of the window, until it was read.</summary>
internal sealed class NotificationStrips : Component, IOnly<NotificationStrips>
{
    private const float Width = 656, Height = 144, IconSize = 88;
    private const double TimeToRead = 12;

    public static void Tell(LocalNotification notification)
    {
        if (Services.Find<NotificationStrips>() == null)
            DeviceSheet.Open(Build());
        Services.Find<NotificationStrips>()!.Add(notification);
    }

    public static void Dismiss(Predicate<LocalNotification> which)
    {
        foreach (var strip in Services.Find<NotificationStrips>()?.Owner.GetBelow<Strip>().ToArray() ?? [])
        {
            if (which(strip.Notification))
                strip.Owner.Destroy();
        }
    }

    private static SceneObject Build() => Look.Column("Notifications", Look.Between).Filling()
        .Arranged(widths: ChildSize.Preferred, alignment: new(1), padding: new(Look.Groups)).With(new NotificationStrips());

    private static SceneObject Image()
    {
        var icon = Look.Image(IconName.Lamp, 56, Look.Saltlight.Accent).Filling();
        return new SceneObject("Image") { Components = { Look.Ground(Look.FieldCorner, Look.Saltlight.Night) }, Children = { icon } }.Sized(IconSize, IconSize);
    }

    private void Add(LocalNotification notification)
    {
        string title = notification.Title == notification.Body ? ConfigSettings.Settings.appDisplayName : notification.Title;
        var strip = Look.Row("Notification", Look.Between, Image(),
            Look.Column("Words", 0, Look.Text(title, Look.CardTitle with { MaxLines = 1 }, "Title"), Look.Text(notification.Body, Look.Note.InLines(2) with { Font = Look.Regular }))
                .With(new LayoutElement { FlexibleWidth = 1, MinWidth = 0 }),
            Look.IconButton("CloseNotification", IconName.Close, () => Dismiss(other => other == notification), ButtonKind.Words, Look.SmallHeight))
                .Sized(Width, Height).Arranged(widths: ChildSize.Fit, padding: new(Look.Between, Look.Tight))
                .With(Surround.Shadow(Look.CardCorner), Look.PanelGround(corner: Look.CardCorner), new CanvasGroup { Alpha = 0 },
                    new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime, _handleInteractableStatus = false, _playOnEnable = true }, new Strip(notification));
        Owner.Children.Add(strip);
    }

    private sealed class Strip(LocalNotification notification) : Component
    {
        public LocalNotification Notification => notification;

        protected override void OnFirstFrame() => StartRoutine(Leave());

        private async Steps Leave()
        {
            await Wait.Seconds(TimeToRead);
            Owner.Destroy();
        }
    }
}
