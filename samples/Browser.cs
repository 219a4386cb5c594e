using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Shows a list of all samples beside the open one. It uses only keys that the app doesn't need (F1, F5, page up and down).</summary>
internal sealed class Browser : Component
{
    private const float Row = 56;
    private const float Width = 400;
    private const float KeysHeight = 160;

    private static readonly TextStyle _name = Theme.Note with { Color = Theme.Ink };

    private readonly Dictionary<string, Label> _names = [];
    private ScrollView _view = null!;
    private Sample _open = null!;

    internal required SceneObject _list;

    /// <summary>Opens a sample, with or without the list beside it.</summary>
    public static void Show(string name, bool isListOpen)
    {
        var list = new SceneObject("List") { Components = { new Picture { Color = Theme.Saltlight.Paper } }, Active = isListOpen }.At(0, 0, Width, 0);
        list.Rect.AnchorMin = new(0, 0);
        var browser = new Browser { _list = list };
        list.Children.AddRange([browser.Names(), Keys()]);
        Scenes.Instance.Survivors.Add(new SceneObject("Browser")
        {
            Components = { new Canvas { Order = 30000 }, new HitTester(), new CanvasScaler(), browser },
            Children = { list },
        });
        browser.Open(name);
    }

    protected override void OnCreate() => Host.Current.Resized += MakeRoom;

    protected override void OnDestroy() => Host.Current.Resized -= MakeRoom;

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.F1))
            ShowList(!_list.Active);
        if (Input.WasPressed(Key.F5))
            StartRoutine("sample", Play());
        if (Input.WasPressed(Key.PageDown))
            Step(1);
        if (Input.WasPressed(Key.PageUp))
            Step(-1);
    }

    private static SceneObject Keys() =>
        Theme.Text("F1  this list\nF5  play the steps\nPage up, down  the next one", Theme.Small)
            .At(Theme.GroupGap, 1242 - KeysHeight, Width, KeysHeight - Theme.CardGap);

    private SceneObject Names()
    {
        var rows = new SceneObject("Rows");
        foreach (string name in Sample.All.Select(static sample => sample.Name))
        {
            var label = _names[name] = new Label { Text = name, Style = _name };
            var row = new SceneObject(name) { Components = { label, new Button { Clicked = () => Open(name) } } };
            rows.Children.Add(row.At(Theme.GroupGap, rows.Children.Count * Row, Width - Theme.GroupGap, Row));
        }
        _view = new ScrollView { Content = rows.At(0, 0, Width, rows.Children.Count * Row) };
        return new SceneObject("Names")
        {
            Components = { new Mask(), _view },
            Children = { rows },
        }.Filling(top: Theme.CardGap, bottom: KeysHeight + Theme.CardGap);
    }

    private void Step(int by)
    {
        var names = _names.Keys.ToList();
        Open(names[(names.IndexOf(_open.Name) + by + names.Count) % names.Count]);
    }

    private void Open(string name) => StartRoutine("sample", Load(name));

    private async Coroutine Load(string name)
    {
        _open = Sample.All.First(sample => sample.Name == name);    // a new instance, because the steps of a sample can only be played once
        foreach (var (other, label) in _names)
            label.Color = other == name ? Theme.Saltlight.Accent : Theme.Ink;
        float place = _names.Keys.ToList().IndexOf(name) * Row;
        _view.Scrolled = new(0, Math.Clamp(_view.Scrolled.Y, place + Row - _view.Owner.Rect.Height, place));
        Scenes.Define(name, () => [_open.Build()]);
        var load = Scenes.Load(name);
        await Wait.Until(() => load.IsDone);
        MakeRoom();
    }

    /// <summary>Plays the steps of the sample. They need the whole window and the initial state, so the list is closed and the sample loaded again.</summary>
    private async Coroutine Play()
    {
        ShowList(false);
        await Load(_open.Name);
        await Wait.Frame;
        await _open.Play();
    }

    private void ShowList(bool isOpen)
    {
        _list.Active = isOpen;
        MakeRoom();
    }

    /// <summary>Makes the sample's screens smaller while the list is open, so that it covers nothing. Samples with a stage always fill the window.</summary>
    private void MakeRoom()
    {
        var window = Host.Current.ScreenSize;
        float left = _list.Active && Camera.Main == null ? _list.Rect.WorldExtent.X : 0, scale = 1 - left / window.X;
        foreach (var root in Scenes.Active.Roots)
        {
            if (root.Get<Canvas>() is not { } canvas)
                continue;
            canvas.Fit();
            root.Rect.Scale *= scale;
            root.Rect.AnchoredPosition = new System.Numerics.Vector2(left, window.Y * (1 - scale) / 2) + window * scale * root.Rect.Pivot;
        }
    }
}
