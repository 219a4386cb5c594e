/*
 * Represents one selectable row, which reports a press through an event and leaves the reaction to
 * the subscriber. Build creates the look and connects the button to UI_Click; Offer then fills in
 * name, index and selection and subscribes the caller. SetSelected stores the selection and
 * UpdateUI draws it, while a press alone doesn't change it.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One option of a dropdown.</summary>
internal class DropDownButtonWidget : VantorUI
{
    private const int Regular = 400, Bold = 700;

    internal Sprite? _spriteOn;
    internal Sprite? _spriteOff;
    internal Label? _label;
    internal Picture? _image;
    private bool _isSelected;

    public event Action<DropDownButtonWidget>? OnClickOnWidget;

    public bool IsSelected => _isSelected;

    public string? StringID { get; set; }

    /// <summary><see cref="StringID"/> as a number, for options that were set up by <see cref="Offer"/>.</summary>
    public int Index => int.Parse(StringID!, CultureInfo.InvariantCulture);

    public string? DisplayText { get => _label?.Text; set => _label?.Text = value; }

    protected override bool IsPart => true;

    public static SceneObject Template() => Build(new DropDownButtonWidget());

    /// <summary>Sets up an option that is identified by its index.</summary>
    public void Offer(string text, int index, bool isSelected, Action<DropDownButtonWidget> chosen)
    {
        Owner.Name = DisplayText = text;
        StringID = index.ToString(CultureInfo.InvariantCulture);
        SetSelected(isSelected);
        // Adds a subscriber on each call, so a row should be offered only once; otherwise one
        // press would report several times.
        OnClickOnWidget += chosen;
    }

    public void UI_Click() => OnClickOnWidget?.Invoke(this);

    public void SetSelected(bool state)
    {
        _isSelected = state;
        UpdateUI();
    }

    public virtual void UpdateUI()
    {
        _label?.Weight = _isSelected ? Bold : Regular;
        _label?.Color = _isSelected && ConfigSettings.Settings.aioBuild ? Color.Black : Color.White;
        if (_image == null)
            return;
        _image.Sprite = _isSelected ? _spriteOn : _spriteOff;
        // A picture without a sprite is made transparent instead of being drawn as a plain white
        // area. Build sets no _spriteOff, so its unselected rows have no background.
        _image.Color = Color.White.WithAlpha(_image.Sprite == null ? 0 : 1);
    }

    /// <summary>Builds the row of an option. The selected one is highlighted.</summary>
    protected static SceneObject Build(DropDownButtonWidget option)
    {
        option._spriteOn = ConfigSettings.Settings.aioBuild ? Shapes.Lit(Theme.Palette, Theme.CardCorner) : Shapes.Round(Theme.CardCorner, Theme.Palette.Key);
        option._image = new Picture { Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel, CatchesPointer = false };
        option._label = new Label { Style = Theme.ButtonWords };
        var (ring, overlay) = (OuterEffect.Ring(Theme.CardCorner), Theme.Background(Theme.CardCorner, Color.Clear));
        // The button colours the overlay and not the picture, so the reaction to the pointer
        // leaves the highlight of the chosen option as it is.
        var button = new Button { Clicked = option.UI_Click, Target = overlay };
        var faint = Color.White.WithAlpha(0.08f);
        button.Colors = new(
            Normal: Color.White.WithAlpha(0), Pointer: faint, Pressed: Color.Black.WithAlpha(0.14f), Selected: faint, Disabled: Color.Clear, Theme.PointerTime);
        // This IsSelected belongs to the button and means the keyboard's position in the list, not
        // the chosen option, which is _isSelected.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return new SceneObject("Option")
        {
            Components = { option._image, overlay, ring, button, option },
            Children = { Theme.Text(option._label).Filling(Theme.CardGap, Theme.CardGap) },
        }.Sized(height: Theme.ButtonHeight);
    }
}
