using Corvelle.Engine;

namespace Corvelle;

/// <summary>A dropdown in the middle of the screen, or a short one under its button. While it is hidden, it is a child of the control that opens it.</summary>
internal sealed class DropDownFullscreenWidget : AIOAbstractPage
{
    private const float Width = 640, ShortWidth = 440;

    /// <summary>Padding around the options: room for the ring around the one selected by keyboard.</summary>
    private const float RoomForRing = 12;

    /// <summary>Where the options go.</summary>
    internal required SceneObject _parentContainer;

    /// <summary>The button under which a short dropdown opens; null if it opens in the middle of the screen.</summary>
    private ScreenRect? _button;

    private readonly Dictionary<string, SceneObject> _buttonList = [];
    private SceneObject? _parent;

    /// <param name="button">The button under which a short dropdown opens, without dimming the page. Null for one in the middle of the screen.</param>
    public static SceneObject Template(SceneObject? button = null)
    {
        var options = Theme.Column("Options", Theme.TinyGap).Arranged(padding: new(RoomForRing));
        var dropdown = new DropDownFullscreenWidget
        {
            _parentContainer = options,
            _button = button?.Rect,
            _deactivateObjectByDefaultOnHide = false,
            _displayInterfaceBackground = button == null,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
        };
        var panel = Theme.Panel(Popup.Scrolling("List", options)).Sized(width: button == null ? Width : ShortWidth)
            .Arranged(padding: new(Theme.CardGap - RoomForRing));
        panel.Get<Picture>()!.Color = Color.White;       // opaque, so that text behind the panel isn't visible between the options
        panel.Components.Add(new Tappable(null));
        return Popup.FitHeight(Popup.Stage(dropdown, panel, ZOrder.FullScreenDropdowns), panel).With(new Tappable(dropdown.Hide));
    }

    /// <summary>A control that shows what is chosen, and opens the list.</summary>
    /// <param name="control">The component that updates the label and fills the dropdown.</param>
    public static SceneObject Opener(string name, VantorUI control, SceneObject dropdown, Label label, Action open)
    {
        var button = Theme.Button("Open", open, words: label).Filling();
        label.Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left);
        label.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        button.Find("Face")!.Children.Add(Theme.Image(IconName.Down, 28, Theme.SecondaryTextColor).Sized(28));
        return new SceneObject(name) { Components = { control }, Children = { button, dropdown } }.Sized(360, Theme.ButtonHeight);
    }

    public override void Show()
    {
        if (GetUIRoot() is { } root)
            Owner.MoveTo(root);
        ResizeToFullScreen();
        base.Show();
        if (Selection.IsByKeys)
            Selection.Current = _buttonList.Values.FirstOrDefault(static option => option.Get<DropDownButtonWidget>() is { IsSelected: true })
                ?? _buttonList.Values.FirstOrDefault();
    }

    public override void Hide()
    {
        base.Hide();
        if (Alive(_parent) && Owner.Parent != _parent)
            Owner.MoveTo(_parent, keepPlace: true);      // it fades away where it was
        WhenFaded(Clear);
    }

    public void Clear()
    {
        foreach (var item in _buttonList.Values)
            item.Destroy();
        _buttonList.Clear();
    }

    /// <summary>Adds an option. If there is already one with this key, the new one is destroyed.</summary>
    public void AddItem(string key, SceneObject item)
    {
        if (!_buttonList.TryAdd(key, item))
        {
            item.Destroy();
            return;
        }
        _parentContainer.Children.Add(item);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsShown && _button != null)
            HangUnder(_button);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _parent = Owner.Parent;
    }

    /// <summary>Places the dropdown under a button, aligned with its right edge, or above a button that is low on the screen.</summary>
    private void HangUnder(ScreenRect button)
    {
        var middle = Rect.FromWorld(button.WorldCenter);
        float right = Rect.Width - middle.X - button.Width / 2, away = button.Height / 2 + Theme.TinyGap;
        bool isBelow = middle.Y > Rect.Height / 3;
        Owner.Find("Place")!.Arranged(
            alignment: new(1, isBelow ? 1 : 0),
            padding: new(0, right, isBelow ? Rect.Height - middle.Y + away : 0, isBelow ? 0 : middle.Y + away));
    }
}
