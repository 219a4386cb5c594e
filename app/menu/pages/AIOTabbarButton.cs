using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab of the menus.</summary>
internal sealed class AIOTabbarButton : TabButton
{
    private const float PinSize = 20;

    /// <param name="frame">The history of its pages.</param>
    /// <param name="key">Of its name.</param>
    /// <param name="news">What lights its pin.</param>
    public static SceneObject Template(string id, string frame, IconName icon, string key, AIOAbstractPage page, SourceNotificationsHandler news, params string[] names)
    {
        var (label, ring) = (new Label { Style = Look.ButtonWords }, Surround.Ring(Look.ChipCorner));
        var sign = Look.Image(icon);
        sign.Components.Add(new LayoutElement { FlexibleWidth = 0 });
        var pin = Pin(news, names);
        sign.Children.Add(pin.Owner);
        var button = new Button { Clicked = () => PlaySoundOneShot(InterfaceSounds.Tab) };
        var face = new TabFace(button) { Words = [label, sign.Get<Icon>()!], Ring = ring };
        var tab = new AIOTabbarButton
        {
            _id = id,
            _windowToDisplay = page,
            _notificationWidget = pin,
            _face = face,
            _spriteBehaviour = SpriteBehaviour.None,
            _registerNavigationFrame = true,
            _navigationFrameName = frame,
            _deactivateObjectByDefaultOnHide = false,
        };
        var name = Look.Words(label).Saying(key);
        name.Components.Add(new LayoutElement { FlexibleWidth = 0, MinWidth = 0 });
        return new SceneObject(id)
        {
            Components = { new HitArea(), ring, new LayoutGroup { Alignment = new(0.5f), Padding = new(12, 0), Widths = ChildSize.Fit }, new LayoutElement { PreferredWidth = 0 }, face, button, tab },
            Children = { sign, name },
        };
    }

    /// <summary>A point in the corner of the icon.</summary>
    private static NotificationWidget Pin(SourceNotificationsHandler news, string[] names)
    {
        var point = new SceneObject("Point") { Active = false, Components = { Surround.Glow(Look.Saltlight.Night, PinSize / 2, 6), Look.Ground(PinSize / 2, Look.Ember) } }.Filling();
        var pin = new NotificationWidget { _sourceNotificationsHandler = news, _notificationMap = [.. names.Select(name => new NotificationIndexLinker(name, new(point)))] };
        var place = new SceneObject("Pin") { Components = { pin }, Children = { point } };
        place.Rect.Anchor = new(0.95f);
        place.Rect.SizeDelta = new(PinSize);
        return pin;
    }
}
