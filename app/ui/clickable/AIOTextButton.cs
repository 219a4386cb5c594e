/*
 * Builds a button that is as wide as its text, on top of the press handling of AiOClickableObject.
 * Template creates the label and its translating script and hands both to the button; OnCreate
 * gives the script its key.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A text button. It shows a translated text until <see cref="LabelText"/> is set.</summary>
internal sealed class AIOTextButton : AiOClickableObject
{
    internal Label? _label;
    internal string _localizationKey = "";
    internal LocalizationProcessScript? _localizationProcessScript;

    public string LabelText
    {
        get => _label?.Text ?? "";
        set
        {
            _label?.Text = value;
            // Switched off, so that the script doesn't replace the given text by the translation,
            // for example after a change of language.
            _localizationProcessScript?.Enabled = false;
        }
    }

    public static SceneObject Template(string localizationKey, AiOButtonEvent? clicked = null)
    {
        var label = new Label { Style = Theme.ButtonWords };
        var script = new LocalizationProcessScript();
        var words = Theme.Text(label).With(script);
        var ground = new SceneObject("Ground")
        {
            Components =
            {
                Theme.Background(Theme.CardCorner, Theme.Saltlight.Key),
                new LayoutGroup { Padding = new(40, 0), Alignment = new(0.5f), Widths = ChildSize.Fit, Heights = ChildSize.Fit },
            },
            Children = { words },
        };
        var button = new AIOTextButton { _label = label, _localizationKey = localizationKey, _localizationProcessScript = script, _onClickEvent = clicked };
        // The ground fits the words plus its padding, and the outer layout fits the ground, so a
        // longer translation widens the button.
        return Build(localizationKey, button, Theme.CardCorner, ground).Sized(height: Theme.ButtonHeight)
            .With(new LayoutGroup { Widths = ChildSize.Fit, Heights = ChildSize.Fit });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _localizationProcessScript?.SetLocalizationKey(_localizationKey);
    }
}
