using Corvelle.Engine;

namespace Corvelle;

/// <summary>The field for a name that the reader gives.</summary>
internal sealed class UI_DialogueSubframeInput : VantorUI
{
    private const char ZeroWidthSpace = '\u200B';

    internal TextField? _inputPro;

    public static SceneObject Template(Palette palette)
    {
        var input = new UI_DialogueSubframeInput { _inputPro = new TextField { CharacterLimit = 24 } };
        static void Submit() => HistoireGoogleFU.GetInstance()?.SubmitInputPnjTexte();
        input._inputPro.Submitted = static _ => Submit();
        var field = Look.TextField("Field", input._inputPro, palette: palette);
        field.Get<LayoutElement>()!.FlexibleWidth = 1;
        var confirm = Look.Button("Confirm", Submit, ButtonKind.Lit, palette: palette).Saying("GDPR_BUTTON_OK").Sized(width: 320);
        var row = Look.Row("Row", Look.Between, field, confirm);
        row.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        row.Get<LayoutGroup>()!.Padding = new(Look.Sections, 0);
        row.Components.Add(Surround.Shadow(Look.PanelCorner));
        row.Components.Add(Look.PanelGround(palette));
        row.Components.Add(new ReadingPlace(isTall =>
        {
            if (isTall)
                ReadingPlace.HangFromPage(row.Rect, Look.MarginTall, 200, 216);
            else
                ReadingPlace.StandOnFoot(row.Rect, 1600, 216, 64);
        }));
        return new SceneObject(nameof(UI_DialogueSubframeInput))
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), input },
            Children = { row },
        }.Filling();
    }

    /// <summary>Reading cleans the field: no blanks around the name, nothing that can't be drawn.</summary>
    public string? TextInput
    {
        get
        {
            ValidateInputText();
            return _inputPro?.Text;
        }
        set => _inputPro?.Text = value ?? "";
    }

    /// <summary>Marks a field that has to be filled, until something is typed, and brings the reader there.</summary>
    /// <returns>Whether there is a name.</returns>
    public bool CheckFilled()
    {
        if (TextInput is not "")
            return true;
        _inputPro!.Owner.Get<FieldFace>()?.IsRefused = true;
        Selection.Current = _inputPro.Owner;
        return false;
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
        Selection.Current = _inputPro?.Owner;
    }

    private void OnValueChange(string text)
    {
        FilterInputFieldEntry(_inputPro!, text);
        _inputPro!.Owner.Get<FieldFace>()?.IsRefused = false;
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
