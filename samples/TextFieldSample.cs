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
        var made = Look.TextField(name, field, "Name of your boat");
        made.Get<FieldFace>()!.IsRefused = isRefused;
        return made;
    }
}
