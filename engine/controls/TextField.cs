using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// A single-line text input. The program draws the background and puts <see cref="TextArea"/> on it, with the position and
/// size that the text should have; a text that is longer scrolls inside it.
/// </summary>
public sealed class TextField : Control, ITextInput, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag
{
    private readonly LineEditor _editor = new();
    private readonly TextMarks _marks = new() { CatchesPointer = false };
    private readonly SceneObject _line;
    private string _composing = "";
    private float _scrolled;
    private bool _isSelecting;

    /// <summary>The width of <see cref="TextArea"/> when the text was last scrolled.</summary>
    private float _width;

    public TextField()
    {
        _line = new SceneObject("Line") { Components = { _marks, Label } };
        var hint = new SceneObject("Placeholder") { Components = { Placeholder } };
        TextArea = new SceneObject("Text") { Components = { new Mask() }, Children = { hint, _line } };
        hint.Rect.Fill();
        _line.Rect.Fill();
    }

    /// <summary>Shows the text. The program sets its style.</summary>
    public Label Label { get; } = new() { CatchesPointer = false };

    /// <summary>Shown while the text is empty.</summary>
    public Label Placeholder { get; } = new() { CatchesPointer = false };

    public SceneObject TextArea { get; }

    public Color CaretColor { get => _marks.Color; set => _marks.Color = value; }

    public Color SelectionColor { get => _marks.SelectionColor; set => _marks.SelectionColor = value; }

    /// <summary>Maximum length in whole characters; 0 for no limit.</summary>
    public int CharacterLimit { get => _editor.Limit; set => _editor.Limit = value; }

    /// <summary>For names: typed text loses leading blanks and each "&lt;", so that the name can't act as a tag in the texts that contain it.</summary>
    public bool IsName { get; init; }

    /// <summary>A password: it is drawn as points, and stays out of the clipboard.</summary>
    public bool IsSecret { get; init; }

    /// <summary>Setting another text calls <see cref="Changed"/>, as typing does.</summary>
    public string Text { get => _editor.Text; set => Edit(() => _editor.Replace(value)); }

    /// <summary>Called when the text has changed. It may set the text again, for example without characters that no font can draw.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Called after Escape has deselected the field. If this is null, the field stays selected and the key is left to the page around it.</summary>
    public Action? Cancelled { get; set; }

    /// <summary>Sets the text without calling <see cref="Changed"/>.</summary>
    public void SetQuietly(string text)
    {
        _editor.Replace(text);
        Show();
    }

    /// <summary>Selects the whole text, so that typing replaces it.</summary>
    public void SelectAll()
    {
        _editor.SelectAll();
        Show();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (!IsInteractable)
            return;
        Selection.Current = Owner;
        _editor.MoveTo(PlaceAt(e.Position), selects: Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift));
        _isSelecting = true;
        Show();
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => _isSelecting = false;

    // OnFrame selects text while the pointer is held. These handlers only keep the drag from a list around the field.
    void IBeginDrag.OnBeginDrag(PointerEvent e) => e.IsUsed = true;

    void IDrag.OnDrag(PointerEvent e) => e.IsUsed = true;

    void IEndDrag.OnEndDrag(PointerEvent e) => e.IsUsed = true;

    bool ITextInput.OnKey(InputEvent.KeyPressed key)
    {
        if (_composing != "")
        {
            Input.Use(key.Key);                  // these keys control the word suggestions of the system
            return true;
        }
        bool selects = key.Modifiers.HasFlag(Modifiers.Shift), isCommand = key.Modifiers.HasFlag(Modifiers.Control) && !key.Modifiers.HasFlag(Modifiers.Alt);
        var (start, end) = _editor.Selected;
        bool leavesSelection = start != end && !selects && !isCommand;
        switch (key.Key)
        {
            case Key.Tab or Key.Up or Key.Down:
            case Key.Escape when Cancelled == null:
                return false;
            case Key.Escape:
                Input.Use(key.Key);
                Selection.Current = null;
                Cancelled();
                return true;
            case Key.Left:
                _editor.MoveTo(leavesSelection ? start : _editor.Step(-1, isCommand), selects);
                break;
            case Key.Right:
                _editor.MoveTo(leavesSelection ? end : _editor.Step(1, isCommand), selects);
                break;
            case Key.Home:
                _editor.MoveTo(0, selects);
                break;
            case Key.End:
                _editor.MoveTo(Text.Length, selects);
                break;
            case Key.Backspace:
                Edit(() => _editor.Delete(_editor.Step(-1, isCommand)));
                break;
            case Key.Delete:
                Edit(() => _editor.Delete(_editor.Step(1, isCommand)));
                break;
            case Key.Space:
                Input.Use(key.Key);              // it is typed here, and must not tap anything behind the field
                break;
            case Key.Enter when !key.IsRepeat && Pointer.IsKeyMeantFor(Owner):
                Submitted?.Invoke(Text);
                if (Selection.Current is { } next && next != Owner)
                    Selection.Arrive(next);
                break;
            case Key.A when isCommand:
                _editor.SelectAll();
                break;
            case Key.C or Key.X when isCommand && start != end && !IsSecret:
                Clipboard.Instance.Text = _editor.SelectedText;
                if (key.Key == Key.X)
                    Edit(() => _editor.Insert(""));
                break;
            case Key.V when isCommand:
                Insert(Clipboard.Instance.Text);
                break;
        }
        Show();
        return true;
    }

    void ITextInput.OnTyped(string text)
    {
        _composing = "";
        Insert(text);
    }

    void ITextInput.OnComposing(string text)
    {
        _composing = text;
        Show();
    }

    protected override void Press() { }

    protected override void OnCreate() => Show();

    protected override void OnSelectedChanged(bool isSelected)
    {
        (_composing, _isSelecting) = ("", false);
        if (!isSelected)
            Host.Current.SetTextInput(false);
        Show();
    }

    protected override void OnFrame()
    {
        if (!_isSelecting || PlaceAt(Input.PointerPosition) is var place && place == _editor.Caret)
            return;
        _editor.MoveTo(place, selects: true);
        Show();
    }

    /// <summary>The text may have been set before the field got its size.</summary>
    protected override void OnAfterFrame()
    {
        if (TextArea.Rect.Width != _width)
            Show();
    }

    private void Insert(string text)
    {
        if (IsName)
            text = text.Replace("<", "", StringComparison.Ordinal);
        if (IsName && _editor.Selected.Start == 0)
            text = text.TrimStart();
        if (text != "")
            Edit(() => _editor.Insert(text));
    }

    private void Edit(Action change)
    {
        string before = Text;
        change();
        Show();
        if (Text != before)
            Changed?.Invoke(Text);
    }

    private int PlaceAt(Vector2 position)
    {
        var point = _line.Rect.FromWorld(position);
        return Label.IndexAt(new(point.X, 0));
    }

    private void Show()
    {
        if (Label.Style is { Tags: true } or { Wrap: true })
            Label.Style = Label.Style with { Tags = false, Wrap = false };
        int caret = _editor.Caret;
        Label.Text = (IsSecret ? new string('•', Text.Length) : Text).Insert(caret, _composing);
        Placeholder.Enabled = Label.Text == "";
        if (Owner is not { ActiveInTree: true })
            return;
        Scroll(caret + _composing.Length);
        var at = Label.CaretAt(caret + _composing.Length);
        var (start, end) = _composing == "" ? _editor.Selected : (caret, caret);
        var composed = Between(caret, caret + _composing.Length);
        _marks.Show(at, Between(start, end), composed with { Top = composed.Bottom - 2 }, IsSelected);
        if (IsSelected)
            Host.Current.SetTextInput(true, Vector2.Transform(new Vector2(at.X, 0) - _line.Rect.Pivot * _line.Rect.Size, _line.Rect.ToWorld));
    }

    private SKRect Between(int start, int end)
    {
        var (from, to) = (Label.CaretAt(start), Label.CaretAt(end));
        return new(from.X, from.Top, to.X, to.Bottom);
    }

    /// <summary>Keeps the caret in sight, and leaves no blank room beside a text that could fill it.</summary>
    private void Scroll(int caret)
    {
        const float Edge = 4;                    // room for the caret itself
        _width = TextArea.Rect.Width;
        float width = Math.Max(0, _width - Edge);
        float left = Label.CaretAt(0).X, right = Label.CaretAt(Label.Text.Length).X, at = Label.CaretAt(caret).X;
        if (right - left <= width)
            _scrolled = 0;
        else if (!IsSelected)
            _scrolled = left;
        else
            _scrolled = Math.Clamp(Math.Clamp(_scrolled, at - width, at), left, right - width);
        _line.Rect.AnchoredPosition = new(-_scrolled, 0);
    }
}
