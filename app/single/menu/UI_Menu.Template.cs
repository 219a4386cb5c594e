using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_Menu
{
    private const float Width = 560, PinSize = 20;

    /// <summary>Over the text, on its left.</summary>
    public static SceneObject OfStory()
    {
        var menu = Make();
        menu._chaptersNotifications = NotificationWidget.Template(PinSize, names: Enum.GetNames<SideStory.NotificationType>().Select(static name => $"sidestory_{name}"));
        menu._albumNotifications = NotificationWidget.Template(PinSize, names: $"secretscene_{SecretScene.NotificationType.Unlocked}");
        menu._shopNotifications = NotificationWidget.Template(PinSize, names: new Notification().Name);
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

    /// <summary>On the right of the home: chapters and shop need a story.</summary>
    public static SceneObject OfHome()
    {
        var store = new OpenAppStore();
        return Make().Build(isRight: true,
            Row("Settings", IconName.Options, "TAB_SETTINGS", static () => UI_Settings.Instance?.Show()),
            Row("Help", IconName.Help, "SETTINGS_SUPPORT", static () => UI_Support.Instance?.Show()),
            Row("MoreGames", IconName.Story, "MENU_MORE_GAMES", store.ConfirmBeforeOpen));
    }

    // It is in the history from its first moment on: the back key may come soon.
    private static UI_Menu Make() => new() { _registerBackButtonOnShowHide = true, _useCurrentNavigationFrame = true, IsHeard = true };

    private static SceneObject Row(string name, IconName icon, string key, Action open, NotificationWidget? pin = null)
    {
        var (ring, light) = (Surround.Ring(Look.FieldCorner), Look.Ground(Look.FieldCorner, Color.Clear));
        (ring.IsInside, light.CatchesPointer) = (true, false);
        var button = new Button
        {
            Clicked = () =>
            {
                PlaySoundOneShot(InterfaceSounds.Press);
                UI_MenuButton.CloseStatic();
                open();
            },
        };
        var sign = Look.Image(icon, 44, Look.Here.Accent).Sized(40, 40);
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
                new LayoutGroup { Spacing = Look.Between, Padding = new(Look.Groups, 0), Alignment = new(0, 0.5f) }, new LayoutElement { MinHeight = Look.ButtonHeight },
            },
            Children = { sign, Look.Text("", Look.ButtonWords with { Alignment = Look.Note.Alignment }).Saying(key) },
        };
    }

    private SceneObject Energy()
    {
        _energyLabel = new Label { Style = Look.Small };
        _energyBonusLabel = new Label { Style = Look.ButtonWords with { Font = Look.Bold, MaxSize = 40, Alignment = Look.Note.Alignment } };
        var energy = Look.Row("Energy", Look.Between, Look.Image(IconName.Energy, 60, Look.Here.Accent).Sized(72),
            Look.Column("Amounts", 0, Look.Words(_energyLabel, "Caption"), Look.Words(_energyBonusLabel, "Amount"))).Arranged(padding: new(Look.Between))
                .With(Look.Ground(Look.CardCorner, Look.Here.Key));
        return Look.Column("EnergyPlace", 0, energy.Sized(height: 136)).Arranged(padding: new(0, Look.Tight));
    }

    private SceneObject Build(bool isRight, params SceneObject[] rows)
    {
        _firstRow = rows.First(static row => row.Get<Button>() != null);
        var panel = Look.Column("Panel", 0, rows).Sized(width: Width).Arranged(padding: new(32, Look.Tight)).With(Surround.Shadow(Look.PanelCorner));
        var ground = Look.PanelGround();
        ground.Color = Color.White;              // in a tall window it covers the button of the saves
        panel.Components.Add(ground);
        var place = new LayoutGroup { Alignment = new(isRight ? 1 : 0, 1) };
        return new SceneObject(nameof(UI_Menu))
        {
            Components =
            {
                new Canvas { Order = Order.Bars, OverridesOrder = true, Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, place, this,
                new WideOrTall(isTall => place.Padding = new(isTall ? Look.MarginTall : isRight ? Look.Margin : 48, isTall ? Look.MarginTall : Look.Margin, 136, 0)),
            },
            Children = { panel },
        }.Filling();
    }
}
