/*
 * Checks how reminders move between the app's own list, the system's schedule and the file that
 * keeps them for the next start. Pausing the host hands the pending ones to the system, and
 * resuming takes back those that aren't due yet. Time passes only when a test advances the host's
 * clock.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Reminders, which are shown while the reader doesn't use the app.</summary>
public sealed class ReminderTests : AppTest
{
    private static NotificationServices Reminders => NotificationServices.Instance!;

    /// <summary>
    /// The name hides the File class of System.IO, which is why that class is written out in full
    /// below.
    /// </summary>
    private string File => DataFolder.Instance.PathOf(NotificationServices.DefaultFilename);

    [Test]
    public void Reminders_survive_a_look_at_the_app_and_each_has_an_id_of_its_own()
    {
        Show(new SceneObject { Components = { new NotificationServices() } });
        int[] delays = [3600, 600, 1];
        int[] ids = [.. delays.Select(static delay => DeviceLocalNotification.LocalShedule(delay, "text", "title", NotificationServices.Channel.APP, true))];
        Assert.That(ids, Is.Unique.And.All.Positive);
        Host.SetPaused(true);
        Assert.That(Reminders.PendingNotifications.Select(static pending => (pending.Notification.Id, pending.Notification.Scheduled)),
            Is.EqualTo(new (int?, bool)[] { (ids[1], true), (ids[0], true) }), "a reminder that is due in a moment isn't scheduled");
        // 700 seconds pass the delay of 600 but not that of 3600, so one reminder is left, and it
        // is no longer scheduled while the app is in front.
        Host.Clock.Advance(700);
        Host.SetPaused(false);
        Assert.That(Reminders.PendingNotifications.Select(static pending => (pending.Notification.Id, pending.Notification.Scheduled)),
            Is.EqualTo(new (int?, bool)[] { (ids[0], false) }));
        Host.SetPaused(true);
        Host.Clock.Advance(3600);
        Assert.That(NotificationCenter.Instance.TakeUntold().Single().Id, Is.EqualTo(ids[0]),
            "the remaining reminder is delivered after the app was minimised a second time");
    }

    [Test]
    public void Reminders_are_counted_from_the_last_use_of_the_app()
    {
        Show(new SceneObject { Components = { new NotificationServices() } });
        StoryReminders.Schedule();
        // Each round is a day without the app and then a short use. Counted from the first day,
        // the reminders would now lie -2, 12 and 27 days ahead instead of 1, 15 and 30.
        for (int day = 0; day < 3; day++)
        {
            Host.Clock.Advance(24 * 3600);
            Host.SetPaused(true);
            Host.SetPaused(false);
        }
        Assert.That(Reminders.PendingNotifications.Select(static pending => (pending.Notification.DeliveryTime!.Value.Date - Clock.LocalNow.Date).Days),
            Is.EquivalentTo(new[] { 1, 15, 30 }));
    }

    [Test]
    public void What_is_kept_for_the_next_start_is_read_again()
    {
        var store = new PendingNotificationStore(File);
        var kept = new LocalNotification
        {
            Id = -5,
            Title = "Café",
            Body = new string('x', 300),
            Data = "d",
            Group = "APP",
            DeliveryTime = new(2026, 5, 5, 11, 0, 0, DateTimeKind.Local),
        };
        // The second reminder has no delivery time and isn't kept. The first one tries a negative
        // id, a letter outside ASCII and a text too long for a length of one byte.
        store.Write([kept, new() { Title = "at once" }]);
        Assert.That(store.Read(), Is.EqualTo(new[] { kept }));
        Show(new SceneObject { Components = { new NotificationServices() } });
        Assert.That(Reminders.PendingNotifications.Single(), Has.Property("Reschedule").True);
    }

    [TestCase("")]
    [TestCase("01 FF FF FF 7F")]
    [TestCase("01 01 00 00 00 00 FF FF FF FF 07 41")]
    [TestCase("01 01 00 00 00 00 00 00 00 00 00 00 FF FF FF FF FF FF FF 7F")]
    [TestCase("07 00 00 00 00")]
    public void A_damaged_list_holds_no_reminders_and_stops_nothing(string bytes)
    {
        // The list must be in place before the component is shown, as it is read when the
        // component starts.
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllBytes(File, Convert.FromHexString(bytes.Replace(" ", "")));
        Show(new SceneObject { Components = { new NotificationServices() } });
        Assert.That((Reminders.Initialized, Reminders.PendingNotifications.Count), Is.EqualTo((true, 0)));
    }
}
