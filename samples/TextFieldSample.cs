using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Fields: empty, being typed in, refused, full to the edge and beyond, with letters of all kinds.</summary>
internal sealed class TextFieldSample : Sample
{
    private readonly TextField _name = new(), _refused = new(), _long = new(), _off = new() { Interactable = false };

    public override SceneObject Build() => Parts.Page("Fields",
        Field("Name", _name).At(96, 96, 408, 88), Field("Boat", _refused, isRefused: true).At(96, 224, 408, 88),
        Field("Long", _long).At(96, 352, 408, 88), Field("Off", _off).At(96, 480, 408, 88));

    public override IEnumerator<Wait> Steps()
    {
        _refused.SetQuietly("This one is taken");
        yield return Picture("empty");
        yield return Tap("Long");
        yield return Type("A name that is far too long for its field, Żółw, Ёлка");
        yield return Press(Key.Left, Modifiers.Shift | Modifiers.Control);
        yield return Press(Key.Left, Modifiers.Shift | Modifiers.Control);
        yield return Picture("selection");
        yield return Press(Key.Home);
        yield return Tap("Name");
        yield return Type("Petrel");
        Check(_name.Text == "Petrel", "what is typed goes to the selected field");
        yield return Picture("typing");
        yield return Press(Key.Tab);
        Check(Selection.Current?.Name == "Boat", "Tab goes on to the next field");
        Host.Current.Tell(new InputEvent.Composing(" by Zoë"));
        yield return Wait.Frame;
        yield return Picture("composing");
    }

    private static SceneObject Field(string name, TextField field, bool isRefused = false)
    {
        var edge = new Picture { Sprite = Parts.Round(16, 3), Shape = SpriteShape.Sliced, CatchesPointer = false };
        var ground = Parts.Face(16, Parts.Paper);
        var fade = new CanvasGroup();
        var line = new SceneObject("Line") { Components = { new Picture { Color = Parts.Accent, CatchesPointer = false } } };
        ground.CatchesPointer = true;
        field.Label.Style = Parts.Body;
        field.Placeholder.Style = Parts.Body with { Color = Parts.Quiet };
        field.Placeholder.Text = "Name of your boat";
        field.CaretColor = Parts.Accent;
        field.SelectionColor = Parts.Accent.WithAlpha(0.3f);
        field.Target = ground;
        field.Colors = new(Color.Hex("#0D1729"), Color.Hex("#12203A"), Parts.Paper, Parts.Paper, Color.Hex("#0D1729"));
        field.LookChanged = () =>
        {
            line.Active = field.IsSelected;
            edge.Color = isRefused ? Parts.Ember : Color.White.WithAlpha(field.State switch { ControlState.Normal => 0.12f, ControlState.Pointer => 0.25f, _ => 0 });
            fade.Alpha = field.State == ControlState.Disabled ? 0.4f : 1;
        };
        field.TextArea.Rect.Fill(left: 28, right: 28);
        line.At(28, 82, 352, 6);
        return new SceneObject(name) { Components = { ground, edge, field, fade }, Children = { field.TextArea, line } };
    }
}
