/*
 * Lets a tester choose a colour mood by arrows or by name, with an opacity and a time, and sends
 * it to the looks controller as an expression. The first visit reads the names of the moods; after
 * that _index and the text field follow the choice together. The two number labels hold the
 * settings themselves, and a change to them loads the mood again.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Steps through the colour moods of the stage, or plays some of them in a loop.</summary>
internal sealed class UI_DebugMenuLooksExplorer : UI_SelectionWindow
{
    internal readonly TextField _label = new();
    /// <summary>
    /// The opacity and time labels must hold a whole number and a unit of one character, as the
    /// code cuts off the last character to read the number.
    /// </summary>
    internal readonly Label _opacityLabel = new() { Text = "100%" }, _timeLabel = new() { Text = "2s" }, _loopLabel = new() { Style = Theme.Note };

    /// <summary>Empty until the page is shown, or if the stage has no moods.</summary>
    private List<string> _looks = [];
    /// <summary>
    /// Is -1 if the name isn't in the list; the steppers and the text field then load nothing.
    /// </summary>
    private int _index = -1;

    public string Opacity => _opacityLabel.Text[..^1];

    public string Time => _timeLabel.Text[..^1];

    public SceneObject Content()
    {
        _label.Submitted = _ => OnExitInput();
        var field = Theme.TextField("Look", _label).Growing();
        var names = Theme.Row("Names", Theme.SmallGap,
            DebugParts.Arrow("PreviousLook", PreviousLook, isBack: true), field, DebugParts.Arrow("NextLook", NextLook, isBack: false))
                .Arranged(widths: ChildSize.Fit);
        return Theme.Column("Looks", Theme.CardGap,
            names, Stepper("Opacity", _opacityLabel, 10, 100), Stepper("Time", _timeLabel, 1, 10),
            Theme.Button("Play a random loop", GenerateRandomLoop, ButtonKind.Main), Theme.Text(_loopLabel));
    }

    public override void Show()
    {
        if (_looks.Count == 0)
        {
            var stage = LooksController.Instance;
            _looks = [.. stage.Looks.Keys];
            // A stage without a current mood starts at the first entry.
            _index = string.IsNullOrEmpty(stage.CurrentLook.name) ? 0 : _looks.IndexOf(stage.CurrentLook.name);
            UpdateUI();
        }
        base.Show();
    }

    public void NextLook() => GoTo(_index + 1);

    public void PreviousLook() => GoTo(_index - 1);

    public void OnExitInput()
    {
        // An unknown name gives -1 and stays in the field. From there the next arrow leads to the
        // first mood and the previous arrow to the last.
        _index = _looks.IndexOf(_label.Text);
        UpdateUI();
        if (_index >= 0)
            UpdateLooks();
    }

    public void GenerateRandomLoop()
    {
        if (_looks.Count == 0)
            return;
        var random = Random.Shared;
        // The upper bound is exclusive, so two or three names are drawn, and the same one may come
        // up twice.
        var names = Enumerable.Range(0, random.Next(2, 4)).Select(_ => _looks[random.Next(_looks.Count)]).ToList();
        int shortest = random.Next(1, 4);
        // The first number is 1 to 3 and the second is 1 to 4 higher, for example
        // "loop(dusk,dawn)|2|5".
        string expression = string.Create(CultureInfo.InvariantCulture, $"loop({string.Join(',', names)})|{shortest}|{shortest + random.Next(1, 5)}");
        LooksController.Instance.Load(expression);
        _loopLabel.Text = expression;
    }

    /// <summary>Selects a mood. After the last one comes the first, and before the first one the last.</summary>
    private void GoTo(int index)
    {
        if (_looks.Count == 0)
            return;
        // With five moods, index 5 becomes 0 and index -1 becomes 4.
        _index = index < 0 ? _looks.Count - 1 : index % _looks.Count;
        UpdateUI();
        UpdateLooks();
    }

    private void UpdateUI()
    {
        // An index outside the list leaves the typed text in place.
        if (_looks.ElementAtOrDefault(_index) is { } look)
            _label.Text = look;
        _loopLabel.Text = "";
    }

    /// <summary>
    /// With the starting values, "dusk" is loaded as "dusk(100)|2".
    /// </summary>
    private void UpdateLooks() => LooksController.Instance.Load($"{_label.Text}({Opacity})|{Time}");

    /// <summary>Builds a row with a number and its unit, and two buttons that change the number.</summary>
    private SceneObject Stepper(string name, Label value, int step, int most)
    {
        value.Style = DebugParts.Line with { Alignment = Theme.Centered };
        void Add(int change)
        {
            // The number stays between 0 and the given limit: "100%" becomes "90%" after one step
            // down, and a further step up from "100%" changes nothing. The unit is taken over from
            // the old text.
            int now = Math.Clamp(int.Parse(value.Text[..^1], CultureInfo.InvariantCulture) + change, 0, most);
            value.Text = string.Create(CultureInfo.InvariantCulture, $"{now}{value.Text[^1]}");
            if (_index >= 0)
                UpdateLooks();
        }
        return DebugParts.Row(new Label { Text = name },
            DebugParts.Arrow($"Less {name}", () => Add(-step), isBack: true),
            Theme.Text(value).Sized(width: 120),
            DebugParts.Arrow($"More {name}", () => Add(step), isBack: false));
    }
}
