/*
 * Checks how notifications travel from handlers to the widgets that light scene objects. A
 * notification is added to a handler, climbs to the handlers above it, and reaches the widgets
 * attached there. A widget lights the object its map links to that name, and widgets listening to
 * it light up in turn. The tests read the result from the Active flags of three objects.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Pins are small marks on buttons that lead to something new.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class PinTests : AppTest
{
    /// <summary>
    /// These start inactive, so Active turning true can only mean that a pin lit them. A new
    /// fixture instance for each case keeps one test's lights out of the next.
    /// </summary>
    private readonly SceneObject _chapter = new("Chapter") { Active = false }, _scene = new("Scene") { Active = false }, _any = new("Any") { Active = false };

    [Test]
    public void A_pin_is_lit_by_its_name_and_lights_those_above()
    {
        var handler = new NotificationsHandler("game");
        var button = Pin(new("chapter", new(_chapter)), new("scene", new(_scene)));
        var tab = Pin();
        // The tab has an empty map, so it can't match "chapter" by name; its default linker lights
        // up for whatever the button below it reports.
        tab._defaultUILinker = new(_any);
        button.AddNotificationsHandler(handler);
        tab.AddWidgetToListen(button);

        handler.AddNotification(new Notification("chapter"));
        Assert.That((_chapter.Active, _scene.Active, _any.Active), Is.EqualTo((true, false, true)));
        handler.AddNotification(new Notification("Scene"));
        Assert.That(_scene.Active, Is.False, "names of notifications are case-sensitive");
        // Clearing is asked of the button alone, yet the tab must go dark too, because its state
        // follows from the widgets it listens to.
        button.UI_ClearNotifications();
        Assert.That((_chapter.Active, _any.Active, tab.HasNotifications), Is.EqualTo((false, false, false)));
    }

    [Test]
    public void A_pin_hears_of_what_is_new_far_below()
    {
        var (game, season, scene) = (new NotificationsHandler(), new NotificationsHandler(), new NotificationsHandler());
        game.AddHandler(season);
        season.AddHandler(scene);
        // The pin is attached to the top handler only, so the notification has to climb two
        // levels, from scene through season to game.
        Pin(new NotificationIndexLinker("scene", new(_scene))).AddNotificationsHandler(game);
        scene.AddNotification(new Notification("scene"));
        Assert.That(_scene.Active);
    }

    [Test]
    public void A_notification_without_a_pin_still_lights_those_above()
    {
        var handler = new NotificationsHandler();
        var (button, tab) = (Pin(), Pin());
        tab._defaultUILinker = new(_any);
        button.AddNotificationsHandler(handler);
        tab.AddWidgetToListen(button);
        handler.AddNotification(new Notification("unknown"));
        Assert.That(_any.Active);
    }

    [Test]
    public void A_pin_that_is_gone_no_longer_listens()
    {
        var handler = new NotificationsHandler();
        var pin = Pin(new NotificationIndexLinker("chapter", new(_chapter)));
        pin.AddNotificationsHandler(handler);
        // The handler outlives the pin, so a subscription left behind would still light the
        // chapter.
        pin.Owner.DestroyNow();
        handler.AddNotification(new Notification("chapter"));
        Assert.That(_chapter.Active, Is.False);
    }

    private static NotificationWidget Pin(params NotificationIndexLinker[] map)
    {
        // Without arguments the map is an empty array, not null. The pin is shown before the
        // caller attaches handlers or other widgets.
        var pin = new NotificationWidget { _notificationMap = map };
        Show(new SceneObject("Pin") { Components = { pin } });
        return pin;
    }
}
