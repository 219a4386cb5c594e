/*
 * Assembles the object tree of the menu in two variants, one over the story and one for the home
 * screen. Both start from Make, turn actions into pressable lines with Row and pass them to Build,
 * which adds the panel, the canvas and the menu component itself. The story variant also fills the
 * label, notification and album fields that the other part of the class updates later. The home
 * variant leaves those fields null, which is why that other part uses null-conditional access on
 * them.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Menu
{
    private const float Width = 560, PinSize = 20;

    /// <summary>Creates the menu over the story, on the left.</summary>
    public static SceneObject OfStory()
    {
        var menu = Make();
        // Makes one name per value of the enum, in the form "sidestory_" plus the value's own
        // name, so a new value is followed without a change here.
        menu._chaptersNotifications = NotificationWidget.Template(PinSize,
            names: Enum.GetNames<SideStory.NotificationType>().Select(static name => $"sidestory_{name}"));
        menu._albumNotifications = NotificationWidget.Template(PinSize, names: $"secretscene_{SecretScene.NotificationType.Unlocked}");
        menu._shopNotifications = NotificationWidget.Template(PinSize, names: new Notification().Name);
        // Kept in a field because the list of secret scenes is known only after the game has
        // connected; WaitForPlayerConnectRoutine then switches this row on or off. The widgets
        // above must exist before their rows, since Row puts their owners into the tree.
        menu._albumButton = Row("Album", IconName.Collection, "ALBUM", static () => UI_Album.Instance?.Show(), menu._albumNotifications);
        return menu.Build(isRight: false,
            menu.Energy(),
            Row("Chapters", IconName.Library, "SEASON_CHAPTERS", static () => UI_Chapters.Instance?.Show(), menu._chaptersNotifications),
            menu._albumButton,
            Row("Shop", IconName.Shop, "TAB_SHOP", static () => UI_Shop.Instance?.Show(), menu._shopNotifications),
            Row("Settings", IconName.Options, "TAB_SETTINGS", static () => UI_Settings.Instance?.Show()),
            Row("Help", IconName.Help, "SETTINGS_SUPPORT", static () => UI_Support.Instance?.Show()),
            Row("Home", IconName.Leave, "MENU_HOME", static () => NavigationService.Instance.ReturnToMain()));
    }

    /// <summary>Creates the menu of the home screen, on the right. It contains neither chapters nor shop, because these need an open story.</summary>
    public static SceneObject OfHome()
    {
        var store = new OpenAppStore();
        return Make().Build(isRight: true,
            Row("Settings", IconName.Options, "TAB_SETTINGS", static () => UI_Settings.Instance?.Show()),
            Row("Help", IconName.Help, "SETTINGS_SUPPORT", static () => UI_Support.Instance?.Show()),
            Row("MoreGames", IconName.Story, "MENU_MORE_GAMES", store.ConfirmBeforeOpen));
    }

    // The menu adds itself to the navigation history as soon as it is shown, so that the back key can close it at once.
    private static UI_Menu Make() => new() { _registerBackButtonOnShowHide = true, _useCurrentNavigationFrame = true, PlaysSounds = true };

    /// <summary>
    /// The name identifies the object, while the key is what the visible words are translated from.
    /// A pin, if given, becomes a child of the icon and so moves along with it.
    /// </summary>
    private static SceneObject Row(string name, IconName icon, string key, Action open, NotificationWidget? pin = null)
    {
        // Both effects start without a visible state of their own here; they are handed to
        // RowLight below together with the button.
        var (ring, light) = (OuterEffect.Ring(Theme.FieldCorner), Theme.Background(Theme.FieldCorner, Color.Clear));
        ring.IsInside = true;
        light.CatchesPointer = false;
        var button = new Button
        {
            Clicked = () =>
            {
                PlaySoundOneShot(InterfaceSounds.Press);
                // Closes the menu before the target opens. UI_MenuButton.Close compares the
                // current UI with the menu, and if open ran first, the new window could already be
                // in its place.
                UI_MenuButton.CloseStatic();
                open();
            },
        };
        var sign = Theme.Image(icon, 44, Theme.Palette.Accent).Sized(40, 40);
        if (pin != null)
        {
            pin.Owner.Rect.Anchor = new(1);
            sign.Children.Add(pin.Owner);
        }
        return new SceneObject(name)
        {
            Components =
            {
                new HitArea(), light, ring, new RowLight(button) { Light = light, Ring = ring }, button,
                new LayoutGroup { Spacing = Theme.CardGap, Padding = new(Theme.GroupGap, 0), Alignment = new(0, 0.5f) },
                new LayoutElement { MinHeight = Theme.ButtonHeight },
            },
            Children = { sign, Theme.Text("", Theme.ButtonWords with { Alignment = Theme.Note.Alignment }).Localized(key) },
        };
    }

    /// <summary>
    /// Creates the two labels empty. RefreshEnergyLabels writes the translated caption into the
    /// first and the amounts into the second, so this must have run before the texts can appear.
    /// </summary>
    private SceneObject Energy()
    {
        _energyLabel = new Label { Style = Theme.Small };
        _energyBonusLabel = new Label { Style = Theme.ButtonWords with { Font = Theme.Bold, MaxSize = 40, Alignment = Theme.Note.Alignment } };
        var energy = Theme.Row("Energy", Theme.CardGap, Theme.Image(IconName.Energy, 60, Theme.Palette.Accent).Sized(72),
            Theme.Column("Amounts", 0, Theme.Text(_energyLabel, "Caption"), Theme.Text(_energyBonusLabel, "Amount"))).Arranged(padding: new(Theme.CardGap))
                .With(Theme.Background(Theme.CardCorner, Theme.Palette.Key));
        return Theme.Column("EnergyPlace", 0, energy.Sized(height: 136)).Arranged(padding: new(0, Theme.SmallGap));
    }

    private SceneObject Build(bool isRight, params SceneObject[] rows)
    {
        // Looks for the first row that has a Button itself. Over the story the energy block is
        // passed over and Chapters is found; on the home screen it is Settings. OnFirstFrame gives
        // the result to the menu button as the target of the down key. First throws if no row has
        // a Button, so a menu needs at least one.
        _firstRow = rows.First(static row => row.Get<Button>() != null);
        var panel = Theme.Column("Panel", 0, rows).Sized(width: Width).Arranged(padding: new(32, Theme.SmallGap)).With(OuterEffect.Shadow(Theme.PanelCorner));
        var ground = Theme.PanelBackground();
        ground.Color = Color.White;              // opaque, because in portrait the menu covers the button of the saves
        panel.Components.Add(ground);
        // A horizontal value of 1 puts the panel on the right and 0 on the left. The padding comes
        // from the OrientationLayout below: a tall screen uses MarginTall for the first two
        // values, otherwise the first is Margin for the right menu and 48 for the left one. The
        // 136 is the same in all these cases.
        var place = new LayoutGroup { Alignment = new(isRight ? 1 : 0, 1) };
        // The canvas starts disabled and the group transparent, so building the menu doesn't
        // display it yet.
        return new SceneObject(nameof(UI_Menu))
        {
            Components =
            {
                new Canvas { Order = ZOrder.Bars, OverridesOrder = true, Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, place, this,
                new OrientationLayout(isTall => place.Padding = new(
                    isTall ? Theme.MarginTall : isRight ? Theme.Margin : 48,
                    isTall ? Theme.MarginTall : Theme.Margin, 136, 0)),
            },
            Children = { panel },
        }.Filling();
    }
}
