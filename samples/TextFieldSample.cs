using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Text fields that are empty, being typed in, marked as wrong, disabled, or contain more than fits, with letters of several scripts.</summary>
internal sealed class TextFieldSample : Sample
{
    private readonly TextField _name = new(), _refused = new(), _long = new(), _off = new() { Interactable = false };

    public override SceneObject Build() => Parts.Page("Fields",
        Field("Name", _name).At(96, 96, 408, 88), Field("Boat", _refused, isRefused: true).At(96, 224, 408, 88),
        Field("Long", _long).At(96, 352, 408, 88), Field("Off", _off).At(96, 480, 408, 88));

    public override async Coroutine Play()
    {
        _refused.SetQuietly("This one is taken");
        await Picture("empty");
        await Tap("Long");
        await Type("A name that is far too long for its field, Żółw, Ёлка");
        await Press(Key.Left, Modifiers.Shift | Modifiers.Control);
        await Press(Key.Left, Modifiers.Shift | Modifiers.Control);
        await Picture("selection");
        await Press(Key.Home);
        await Tap("Name");
        await Type("Petrel");
        Check(_name.Text == "Petrel", "typed text is entered into the focused field");
        await Picture("typing");
        await Press(Key.Tab);
        Check(Selection.Current?.Name == "Boat", "Tab moves the focus to the next field");
        Host.Current.Tell(new InputEvent.Composing(" by Zoë"));
        await Wait.Frame;
        await Picture("composing");
        Host.Current.Tell(new InputEvent.Composing(""));     // otherwise all further keys would go to the word that is being composed
    }

    private static SceneObject Field(string name, TextField field, bool isRefused = false)
    {
        var made = Theme.TextField(name, field, "Name of your boat");
        made.Get<FieldFace>()!.IsRefused = isRefused;
        return made;
    }
}
