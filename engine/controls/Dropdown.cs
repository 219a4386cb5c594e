namespace Corvelle.Engine;

/// <summary>Shows one of several options; pressed, it opens the list of them. Options may be added at any time.</summary>
public sealed class Dropdown : Control
{
    private readonly List<string> _options = [];
    private int _selected;

    public required Label Caption { get; init; }

    /// <summary>Switched on while the dropdown is open.</summary>
    public required SceneObject List { get; init; }

    /// <summary>The object in the list to which the items are added. It needs a layout group that arranges them.</summary>
    public required SceneObject Items { get; init; }

    /// <summary>Builds the item of an option, with a <see cref="Button"/> in it. The flag says that it is the selected one.</summary>
    public required Func<string, bool, SceneObject> Item { get; init; }

    public IReadOnlyList<string> Options => _options;

    /// <summary>The index of the selected option. Setting another one calls <see cref="Changed"/>.</summary>
    public int Selected
    {
        get => _selected;
        set
        {
            if (_selected == value)
                return;
            SetQuietly(value);
            Changed?.Invoke(value);
        }
    }

    public Action<int>? Changed { get; set; }

    public bool IsOpen { get; private set; }

    public void Add(string option)
    {
        _options.Add(option);
        ShowCaption();
        if (IsOpen)
            AddItem(_options.Count - 1);
    }

    /// <summary>Removes all options. The first one added next is selected.</summary>
    public void Clear()
    {
        Close();
        _options.Clear();
        SetQuietly(0);
    }

    /// <summary>Selects an option without calling <see cref="Changed"/>.</summary>
    public void SetQuietly(int selected)
    {
        _selected = selected;
        ShowCaption();
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        bool wasInside = IsInside(Selection.Current);
        IsOpen = false;
        List.Active = false;
        foreach (var item in Items.Children)
            item.Destroy();
        if (wasInside)
            Selection.Current = Owner;
    }

    protected override void Press()
    {
        if (IsOpen)
        {
            Close();
            return;
        }
        IsOpen = true;
        List.Active = true;
        for (int i = 0; i < _options.Count; i++)
            AddItem(i);
    }

    protected override void OnCreate() => List.Active = false;

    protected override void OnDeactivate()
    {
        Close();
        base.OnDeactivate();
    }

    protected override void OnFrame()
    {
        if (!IsOpen || !(Input.WasPressed(Key.Escape) || Input.WasPointerPressed && !IsInside(Pointer.Hit)))
            return;
        Input.Use(Key.Escape);
        Close();
    }

    private void AddItem(int option)
    {
        var item = Item(_options[option], option == _selected);
        Items.Children.Add(item);
        var button = item.GetBelow<Button>(inactive: true).First();
        button.Clicked += () =>
        {
            Close();
            Selected = option;
        };
        if (option == _selected && Selection.IsByKeys)
            Selection.Current = button.Owner;
    }

    private void ShowCaption() => Caption.Text = _options.ElementAtOrDefault(_selected) ?? _options.FirstOrDefault() ?? "";

    private bool IsInside(SceneObject? place)
    {
        while (place != null && place != Owner && place != List)
            place = place.Parent;
        return place != null;
    }
}
