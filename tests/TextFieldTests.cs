/*
 * Checks a one-line text field through the input events that a window would send. ShowField builds
 * a scene with one field and taps it, so each test starts with the field selected, as typing goes
 * to the selected object. Tell then sends one event and advances the app, so its effects are in
 * place before the next line. The tests read the field's text, the calls of its handlers, or
 * whether other objects reacted to the same keys and taps.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class TextFieldTests : EngineTest
{
    /// <summary>Words in quotes are typed, others are keys with their modifiers. "|" is typed last, to mark the caret.</summary>
    [TestCase("'hello' Left Left 'p'", "help|lo")]
    [TestCase("'hello' Shift+Left Shift+Left 'p'", "help|")]
    [TestCase("'hello world' Control+Left", "hello |world")]
    [TestCase("'hello world' Control+Backspace 'sea'", "hello sea|")]
    [TestCase("'hello' Shift+Home Left", "|hello")]
    [TestCase("'hello' Control+A Control+X Control+V Control+V", "hellohello|")]
    [TestCase("'Zoe\u0308👩‍🚀' Backspace Backspace", "Zo|", TestName = "Whole characters are deleted, never half of one")]
    [TestCase("'👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀' Home Delete", "|👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀👩‍🚀",
        TestName = "The limit counts whole characters")]
    [TestCase("'one\ntwo'", "one two|", TestName = "A line break becomes a space")]
    [TestCase("'abcd' Left Left '#x'", "abx|cd", TestName = "The caret keeps its place when the handler takes a character out")]
    public void Typing_edits_the_line(string keys, string expected)
    {
        var field = ShowField();
        // The limit must leave room for the mark: "hello world" has 11 characters and "|" is the
        // twelfth. In the case with the astronauts the field is full at 12, Delete leaves 11, and
        // only then does the mark fit.
        field.CharacterLimit = 12;
        // Assigning the text inside the handler calls the handler again. That ends by itself,
        // because the second call finds no "#" and assigns an equal text, which counts as no
        // change.
        field.Changed = text => field.Text = text.Replace("#", "");
        // Splitting at the quotes puts quoted words at the odd places. They get their quote back
        // as a sign that they are typed, and keep their blanks; the rest is split into key names.
        // "'hello' Left 'p'" becomes 'hello, Left and 'p.
        foreach (string part in keys.Split('\'').SelectMany((part, i) => i % 2 == 1 ? [$"'{part}"] : part.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
        {
            // The last part is the key and the first its modifier, so a key can have one modifier
            // here: Shift+Left gives Left with Shift.
            string[] key = part.Split('+');
            Tell(part.StartsWith('\'') ? new InputEvent.Typed(part[1..])
                : new InputEvent.KeyPressed(Enum.Parse<Key>(key[^1]), key.Length > 1 ? Enum.Parse<Modifiers>(key[0]) : Modifiers.None));
        }
        Tell(new InputEvent.Typed("|"));
        Assert.That(field.Text, Is.EqualTo(expected));
    }

    [Test]
    public void A_name_begins_with_no_blank_holds_no_tag_and_is_replaced_by_who_comes_back_to_it()
    {
        var field = ShowField(isName: true);
        field.Text = "Ada";
        // With everything selected, an accepted character would replace the name. The ignored
        // blank must therefore leave "Ada" whole.
        field.SelectAll();
        Tell(new InputEvent.Typed(" "));
        Assert.That(field.Text, Is.EqualTo("Ada"), "a space at the beginning is ignored, because the reader may have pressed it to continue the story");
        // The blank in front and the "<" are dropped, and the rest replaces the selected name.
        Tell(new InputEvent.Typed(" <Mary A"));
        Assert.That(field.Text, Is.EqualTo("Mary A"));
        // After Shift+Tab the whole name is replaced by the next typing; otherwise "Bea" would be
        // added to "Mary A".
        Tell(new InputEvent.KeyPressed(Key.Tab, Modifiers.Shift));
        Tell(new InputEvent.Typed("Bea"));
        Assert.That(field.Text, Is.EqualTo("Bea"));
    }

    [Test]
    public void Every_change_is_told_but_a_quiet_one()
    {
        var changes = new List<string>();
        var field = ShowField();
        field.Changed = changes.Add;
        Tell(new InputEvent.Composing("ni"));
        Assert.That((field.Text, field.Label.Text), Is.EqualTo(("", "ni")), "composed characters are visible, but not yet part of the text");
        Tell(new InputEvent.Typed("你"));
        Clipboard.Instance.Text = " and ";
        Tell(new InputEvent.KeyPressed(Key.V, Modifiers.Control));
        field.Text = "by code";
        // The second assignment changes nothing and isn't told, so "by code" is expected once.
        // SetQuietly does change the text, but leaves the handler out.
        field.Text = "by code";
        field.SetQuietly("quiet");
        Assert.That(changes, Is.EqualTo(new[] { "你", "你 and ", "by code" }));
    }

    /// <summary>Many controls ignore clicks while another object is selected, so the field has to lose the selection first.</summary>
    [Test]
    public void A_press_elsewhere_ends_the_typing_before_it_counts()
    {
        int clicks = 0;
        var field = ShowField();
        var shy = new SceneObject("shy") { Components = { new Picture(), new Shy { Clicked = () => clicks++ } } };
        // The centres are 200 apart and the halves of both heights add up to 80, so a tap on one
        // can't hit the other.
        shy.Rect.AnchoredPosition = new(0, 200);
        shy.Rect.SizeDelta = new(100, 100);
        field.Owner.Parent!.Children.Add(shy);
        Host.Tap(new(5, 5));
        Tell(new InputEvent.Typed("kept"));      // the tap before hit nothing, so the field is still selected
        Host.Tap(shy.Rect.WorldCenter);
        Tell(new InputEvent.Typed("lost"));
        // One click shows that the field had lost the selection before the click was delivered,
        // because Shy ignores it otherwise. "lost" reaches no field.
        Assert.That((clicks, field.Text), Is.EqualTo((1, "kept")));
    }

    [Test]
    public void Enter_that_was_meant_for_the_page_before_submits_nothing()
    {
        int submitted = 0;
        var field = ShowField();
        field.Submitted = _ => submitted++;
        // The field must not be selected at first, so that the first Enter goes to the page, whose
        // tap then selects the field.
        Selection.Current = null;
        var page = new SceneObject("page") { Components = { new HitArea(), new TapArea(() => Selection.Current = field.Owner) } };
        field.Owner.Parent!.Children.Add(page.At(0, 0, 100, 100));
        // The second and third Enter follow after 0.2 seconds each, as from a reader who taps
        // quickly through the story; the fourth comes after half a second. Only one of them may
        // submit.
        foreach (double pause in new[] { 0.2, 0.2, 0.5, 0 })
        {
            Tell(new InputEvent.KeyPressed(Key.Enter));
            Tell(new InputEvent.KeyReleased(Key.Enter));
            Host.AdvanceSeconds(pause);
        }
        Assert.That(submitted, Is.EqualTo(1));
    }

    [Test]
    public void A_typed_space_is_no_tap_on_the_page()
    {
        int taps = 0;
        var page = new SceneObject("page") { Components = { new HitArea(), new TapArea(() => taps++) } };
        ShowField().Owner.Parent!.Children.Add(page.At(0, 0, 100, 100));
        Tell(new InputEvent.KeyPressed(Key.Space));
        Tell(new InputEvent.Typed(" "));
        Assert.That(taps, Is.Zero);
        // With nothing selected the same key does tap the page. This shows that the zero above is
        // due to the field and not to a page that can't be tapped.
        Selection.Current = null;
        Tell(new InputEvent.KeyReleased(Key.Space));
        Tell(new InputEvent.KeyPressed(Key.Space));
        Assert.That(taps, Is.EqualTo(1));
    }

    private TextField ShowField(bool isName = false)
    {
        var field = new TextField { IsName = isName };
        var holder = new SceneObject("Name") { Components = { new Picture(), field }, Children = { field.TextArea } };
        holder.Rect.SizeDelta = new(300, 60);
        field.TextArea.Rect.Fill();
        Show(new SceneObject("root") { Components = { new Canvas(), new HitTester() }, Children = { holder } });
        Host.Tap(holder.Rect.WorldCenter);
        // If the tap missed the field, all later typing would go nowhere; it is better to fail
        // here.
        Assert.That(Selection.Current, Is.SameAs(holder));
        return field;
    }

    private void Tell(InputEvent input)
    {
        Host.Tell(input);
        Host.Advance();
    }

    private sealed class Shy : Component, IPointerClick
    {
        public required Action Clicked { get; init; }

        public void OnPointerClick(PointerEvent e)
        {
            // Accepts a click only while nothing else is selected, like the controls that the test
            // is about.
            if (e.Selected == null || e.Selected == Owner)
                Clicked();
        }
    }
}
