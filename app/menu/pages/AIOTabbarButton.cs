using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab of the menus.</summary>
internal sealed class AIOTabbarButton : TabButton
{
    private const float PinSize = 20;

    /// <param name="frame">The name of the navigation frame that keeps the history of the tab's pages.</param>
    /// <param name="key">The localisation key of the tab's name.</param>
    /// <param name="page">The page that the tab opens. If one of its own tabs has a notification pin, this tab shows one, too.</param>
    public static SceneObject Template(string id, string frame, IconName icon, string key, AIOAbstractPage page)
    {
        var (label, ring) = (new Label { Style = Theme.ButtonWords }, OuterEffect.Ring(Theme.ChipCorner));
        (ring.IsInside, ring.Inset) = (true, 12);        // otherwise the focus ring would be cut off by the edge of the window
        var sign = Theme.Image(icon).With(new LayoutElement { FlexibleWidth = 0 });
        var pin = NotificationWidget.Template(PinSize);
        pin._notificationsWidgetsList.AddRange(page.Owner.GetBelow<TabButton>(inactive: true)
            .Select(static tab => tab.NotificationWidget)
            .OfType<NotificationWidget>());
        pin.Owner.Rect.Anchor = new(0.95f);      // the upper right corner of the icon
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
        var name = Theme.Text(label).Localized(key).With(new LayoutElement { FlexibleWidth = 0, MinWidth = 0 });
        return new SceneObject(id)
        {
            Components =
            {
                new HitArea(), ring,
                new LayoutGroup { Alignment = new(0.5f), Padding = new(12, 0), Widths = ChildSize.Fit },
                new LayoutElement { PreferredWidth = 0 },
                face, button, tab,
            },
            Children = { sign, name },
        };
    }
}
