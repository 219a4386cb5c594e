using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A list of all samples over the one that is open. Its own keys are some that no reader uses.</summary>
internal sealed class Browser : Component
{
    private const float Row = 56;
    private const float Width = 440;

    private static readonly TextStyle _text = new() { Size = 28, Color = Color.Hex("#F7EEDD"), Alignment = new(VerticalAlignment.Middle, HorizontalAlignment.Left) };

    private readonly Dictionary<string, Label> _names = [];
    private Sample _open = null!;

    public required SceneObject List { get; init; }

    /// <summary>Opens a sample, with the list over it if one wants to choose.</summary>
    public static void Show(string name, bool isListOpen)
    {
        var list = new SceneObject("List") { Components = { new Picture { Color = Color.Hex("#0A1322").WithAlpha(0.9f) } }, Active = isListOpen };
        Place(list, 0, 0, Width, 0);
        list.Rect.AnchorMin = Vector2.Zero;
        var browser = new Browser { List = list };
        browser.Fill();
        Scenes.Instance.Survivors.Add(new SceneObject("Browser")
        {
            Components = { new Canvas { Order = 30000 }, new HitTester(), new CanvasScaler(), browser },
            Children = { list },
        });
        browser.Open(name);
    }

    protected override void OnFrame()
    {
        if (Input.WasPressed(Key.F1))
            List.Active = !List.Active;
        if (Input.WasPressed(Key.F5))
            StartRoutine("steps", _open.Steps());
        if (Input.WasPressed(Key.PageDown))
            Step(1);
        if (Input.WasPressed(Key.PageUp))
            Step(-1);
    }

    private static void Place(SceneObject item, float x, float y, float width, float height)
    {
        item.Rect.Anchor = new(0, 1);
        item.Rect.Pivot = new(0, 1);
        item.Rect.AnchoredPosition = new(x, -y);
        item.Rect.SizeDelta = new(width, height);
    }

    private void Fill()
    {
        var samples = Sample.All;
        var rows = new SceneObject("Rows");
        Place(rows, 0, 0, Width, samples.Count * Row);
        foreach (var sample in samples)
        {
            var label = new Label { Text = sample.Name, Style = _text };
            var name = new SceneObject(sample.Name) { Components = { label, new Button { Clicked = () => Open(sample.Name) } } };
            Place(name, 40, rows.Children.Count * Row, Width - 40, Row);
            rows.Children.Add(name);
            _names[sample.Name] = label;
        }
        var view = new SceneObject("View") { Components = { new Mask(), new ScrollView { Content = rows } }, Children = { rows } };
        view.Rect.Fill(top: 24, bottom: 200);
        var keys = new SceneObject("Keys") { Components = { new Label { Text = "F1  this list\nF5  plays the steps\nPage up, down  the next one", Style = _text with { Size = 24 } } } };
        keys.Rect.Fill(left: 40);
        keys.Rect.AnchorMax = new(1, 0);
        keys.Rect.SizeDelta = new(-40, 180);
        keys.Rect.AnchoredPosition = new(20, 90);
        List.Children.Add(view);
        List.Children.Add(keys);
    }

    private void Step(int by)
    {
        var names = _names.Keys.ToList();
        Open(names[(names.IndexOf(_open.Name) + by + names.Count) % names.Count]);
    }

    private void Open(string name)
    {
        StopRoutine("steps");
        _open = Sample.All.First(sample => sample.Name == name);    // a new one: a sample is played once
        foreach (var (other, label) in _names)
            label.Color = Color.Hex(other == name ? "#FFC46B" : "#F7EEDD");
        Scenes.Define(name, () => [_open.Build()]);
        Scenes.Load(name);
    }
}
