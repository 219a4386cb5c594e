using Corvelle.Engine;

namespace Corvelle;

/// <summary>A list of options over the whole screen. While it is hidden it stays with the button that opens it.</summary>
internal sealed class DropDownFullscreenWidget : AIOAbstractPage
{
    private const float Width = 640;

    /// <summary>Where the options go.</summary>
    internal required SceneObject _parentContainer;

    private readonly Dictionary<string, SceneObject> _buttonList = [];
    private SceneObject? _parent;

    public static SceneObject Template()
    {
        var options = Look.Column("Options", Look.Hair);
        var dropdown = new DropDownFullscreenWidget
        {
            _parentContainer = options,
            _deactivateObjectByDefaultOnHide = false,
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
        };
        var list = AIOVerticalScrollRect.Template("List", options);
        list.Components.Add(new LayoutElement());
        list.Components.Add(new UISizeLayout { _layout = options.Get<LayoutGroup>(), _matchHeight = true, _useAnchoredPosition = false });
        var panel = Look.Panel(list).Sized(width: Width);
        panel.Get<LayoutElement>()!.FlexibleHeight = 0;
        (panel.Get<LayoutGroup>()!.Padding, panel.Get<LayoutGroup>()!.Heights) = (new(Look.Between), ChildSize.Fit);
        panel.Components.Add(new Tappable(null));
        var stage = Popup.Stage(dropdown, panel, Order.FullScreenDropdowns);
        // As high as its options, as long as there is room for them.
        var place = stage.Find("Place")!.Get<LayoutGroup>()!;
        (place.Padding, place.Heights) = (new(Look.Sections), ChildSize.Fit);
        stage.Components.Add(new Tappable(dropdown.Hide));
        return stage;
    }

    /// <summary>A control that shows what is chosen, and opens the list.</summary>
    /// <param name="control">Knows the label and the dropdown.</param>
    public static SceneObject Opener(string name, VantorUI control, SceneObject dropdown, Label label, Action open)
    {
        var button = Look.Button("Open", open, words: label).Filling();
        label.Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left);
        label.Owner.Get<LayoutElement>()!.FlexibleWidth = 1;
        button.Find("Face")!.Children.Add(Look.Image(IconName.Down, 28, Look.Soft).Sized(28));
        return new SceneObject(name) { Components = { control }, Children = { button, dropdown } }.Sized(360, Look.ButtonHeight);
    }

    public override void Show()
    {
        if (GetUIRoot() is { } root)
            Owner.MoveTo(root);
        ResizeToFullScreen();
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        if (Alive(_parent) && Owner.Parent != _parent)
            Owner.MoveTo(_parent, keepPlace: true);      // it fades away where it was
    }

    public void Clear()
    {
        foreach (var item in _buttonList.Values)
            item.Destroy();
        _buttonList.Clear();
    }

    /// <summary>The first item of a key stays; a later one is thrown away.</summary>
    public void AddItem(string key, SceneObject item)
    {
        if (!_buttonList.TryAdd(key, item))
        {
            item.Destroy();
            return;
        }
        _parentContainer.Children.Add(item);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _parent = Owner.Parent;
    }
}
