using Corvelle.Engine;

namespace Corvelle;

/// <summary>The field in which the reader types a name. In a story it is shown on the text panel, below the question.</summary>
internal sealed class UI_DialogueSubframeInput : VantorUI
{
    /// <summary>Height that the panel gains for the field, and for the error message below it.</summary>
    private const float FieldRoom = 96, FaultRoom = 52;

    private const float Side = 64, Foot = 48;
    private const char ZeroWidthSpace = '\u200B';

    internal TextField? _inputPro;

    /// <summary>The error message below the field.</summary>
    internal SceneObject? _fault;

    /// <summary>The line that contains the question; null where the field is part of another page.</summary>
    internal Label? _question;

    public static TextField NameField() => new() { CharacterLimit = 24, IsName = true };

    /// <param name="question">The label of the line that contains the question.</param>
    public static SceneObject Template(Palette palette, Label question)
    {
        var input = new UI_DialogueSubframeInput { _inputPro = NameField(), _question = question };
        input._inputPro.Submitted = _ => input.Submit();
        var field = Theme.TextField("Field", input._inputPro, palette: palette).Growing();
        input._inputPro.Label.Size = input._inputPro.Placeholder.Size = Theme.Lead.Size;
        input._inputPro.Placeholder.Owner.Localized("NAME_HINT");
        var confirm = Theme.Button("Confirm", input.Submit, ButtonKind.Primary, palette: palette).Localized("GDPR_BUTTON_OK").Sized(width: 280);
        var row = Theme.Row("Row", Theme.CardGap, field, confirm).Arranged(widths: ChildSize.Fit);
        input._fault = Theme.Text("", Theme.Body with { Size = 30, LineSpacing = 44, Color = Color.Lerp(Theme.WarningColor, Color.White, 0.5f) })
            .Localized("NAME_MISSING").At(28, Theme.ButtonHeight + Theme.TinyGap, 1100, 44);
        input._fault.Active = false;
        var place = new SceneObject("Place") { Children = { row.Filling(), input._fault } };
        return new SceneObject(nameof(UI_DialogueSubframeInput))
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), input },
            Children = { place },
        }.Filling();
    }

    /// <summary>Height that the panel needs in addition to its text.</summary>
    public float RoomOnPaper => !IsShown ? 0 : IsRefused ? FieldRoom + FaultRoom : FieldRoom;

    /// <summary>Reading it removes blanks around the name, and characters that can't be drawn, from the field.</summary>
    public string? TextInput
    {
        get
        {
            ValidateInputText();
            return _inputPro?.Text;
        }
        set => _inputPro?.Text = value ?? "";
    }

    public bool IsFilled => !string.IsNullOrWhiteSpace(_inputPro?.Text);

    private bool IsRefused
    {
        get => _inputPro?.Owner.Get<FieldFace>()?.IsRefused ?? false;
        set
        {
            _inputPro?.Owner.Get<FieldFace>()?.IsRefused = value;
            _fault?.Active = value;
        }
    }

    /// <summary>If the field is empty, marks and selects it. The mark goes when something is typed.</summary>
    /// <returns>Whether there is a name.</returns>
    public bool CheckFilled()
    {
        if (TextInput is not "")
            return true;
        IsRefused = true;
        Selection.Current = _inputPro!.Owner;
        return false;
    }

    /// <summary>Shows the name that was given before, selected, so that typing replaces it.</summary>
    public void Suggest(string name)
    {
        TextInput = name;
        _inputPro?.SelectAll();
    }

    public void Clear() => _inputPro?.Text = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_inputPro is not { } field)
            return;
        field.Changed += OnValueChange;
        OnValueChange(field.Text);
    }

    protected override void OnDestroy() => _inputPro?.Changed -= OnValueChange;

    public override void Show()
    {
        base.Show();
        IsRefused = false;
        Selection.Current = _inputPro?.Owner;
    }

    protected override void OnAfterFrame()
    {
        if (IsShown && _question != null)
            PlaceField(_question);
    }

    private void Submit()
    {
        if (!CheckFilled())
            return;
        UI_MenuButton.CloseStatic();             // the next line waits as long as anything lies over the story
        HistoireGoogleFU.GetInstance()?.SubmitInputPnjTexte();
    }

    /// <summary>At the lower edge of the panel; in a portrait window right below the question.</summary>
    private void PlaceField(Label question)
    {
        var place = _inputPro!.Owner.Parent!.Parent!.Rect;
        if (OrientationLayout.IsTall)
            ReadingPlace.HangFromPage(place, 72, UI_Dialogue.PageWordsTop + question.PreferredHeight(question.Rect.Width) + Theme.GroupGap, Theme.ButtonHeight);
        else
            ReadingPlace.StandOnFoot(place, UI_Dialogue.PaperWidth - 2 * Side, Theme.ButtonHeight, UI_Dialogue.PaperFoot + Foot + (IsRefused ? FaultRoom : 0));
    }

    private void OnValueChange(string text)
    {
        FilterInputFieldEntry(_inputPro!, text);
        IsRefused = false;
    }

    private void ValidateInputText()
    {
        if (_inputPro is { } field)
            field.SetQuietly(RemoveNonSupportedCharacters(field.Text.Trim()));
    }

    private string RemoveNonSupportedCharacters(string text)
    {
        _inputPro!.Text = text;
        string clean = _inputPro.Text;
        return (clean.EndsWith(ZeroWidthSpace) ? clean[..^1] : clean).Trim();
    }
}
