/*
 * Links a stored option index to a label and a dropdown. Subclasses supply the text key and the
 * setting, and Build connects the parts. UpdateRoutine waits for the settings, splits the
 * translated names and sets the label; it adds rows only when the list is being opened. Choosing a
 * row just writes Mode and closes the list, and the label follows when
 * OnAccessibilityChangeEventHandler runs.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An accessibility setting: a button that shows the current option, and a dropdown with all options. Options are stored by their index.</summary>
internal abstract class AccessibilityDropdownButton : VantorUI
{
    internal DropDownFullscreenWidget? _dropdown;
    internal Template? _templateItem;
    internal Label? _buttonLabel;

    protected override bool IsPart => true;

    /// <summary>Key of the text that contains the names of all options, separated by ";".</summary>
    protected abstract string OptionsKey { get; }

    protected abstract int Mode { get; set; }

    public void ShowDropdown()
    {
        // Without a dropdown, or while it is open, a press does nothing, so the list isn't filled
        // twice.
        if (_dropdown is not { IsShown: false })
            return;
        // Hide clears the rows only after fading. On a quick reopening, old rows would make
        // AddItem reject new ones of the same name.
        _dropdown.Clear();
        UpdateDropdown(true);
        _dropdown.Show();
    }

    public void UpdateDropdown(bool addItems) => StartRoutine(nameof(UpdateRoutine), UpdateRoutine(addItems));

    public SceneObject CreateItem(string displayName, int key, bool selected)
    {
        var item = _templateItem!.Make();
        item.Get<DropDownButtonWidget>()!.Offer(displayName, key, selected, Choose);
        return item;
    }

    protected static SceneObject Build(AccessibilityDropdownButton control)
    {
        var dropdown = DropDownFullscreenWidget.Template();
        control._dropdown = dropdown.Get<DropDownFullscreenWidget>();
        control._templateItem = new Template(DropDownButtonWidget.Template);
        control._buttonLabel = new Label();
        return DropDownFullscreenWidget.Opener(control.GetType().Name, control, dropdown, control._buttonLabel, control.ShowDropdown);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        VantorRoutineHost.Start(ShowChoice());
    }

    protected override void OnAccessibilityChangeEventHandler() => UpdateDropdown(false);

    protected override void OnLocalizeEventHandler()
    {
        // The rows carry names in the previous language; the next opening builds new ones.
        _dropdown?.Hide();
        UpdateDropdown(false);
    }

    private async Coroutine ShowChoice()
    {
        await Wait.Until(static () => Accessibility.Instance.IsLoaded);
        // The routine runs on the shared host, so this control may have been destroyed during the
        // wait.
        if (Alive(this))
            UpdateDropdown(false);
    }

    private async Coroutine UpdateRoutine(bool addItems)
    {
        if (_templateItem == null)
        {
            Log.Error("There is no template for the items", source: GetType().Name);
            return;
        }
        await Wait.Until(static () => Accessibility.Instance.IsLoaded);
        string text = i18n.Translate(OptionsKey);
        if (text == "")
            return;
        string[] options = text.Split(';');
        int mode = Mode;
        if (_buttonLabel != null)
        {
            // An index outside the list shows the nearest option: with three names, 5 becomes 2.
            // The stored setting isn't changed.
            mode = Math.Clamp(mode, 0, options.Length - 1);
            _buttonLabel.Text = options[mode];
        }
        for (int i = 0; addItems && i < options.Length; i++)
            _dropdown?.AddItem(options[i], CreateItem(options[i], i, i == mode));
    }

    private void Choose(DropDownButtonWidget option)
    {
        Mode = option.Index;
        _dropdown?.Hide();
    }
}
