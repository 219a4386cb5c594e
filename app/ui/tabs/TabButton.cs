/*
 * Turns a press, or a call from code, into the selection of one tab in a TabsWidget. A press runs
 * through SelectTab to Select, which has the widget unselect the other tabs, marks this one,
 * reopens its back history or shows its window, and then raises OnSelectEvent. The IsSelected
 * setter only stores _selected and redraws images, texts and face from it. OnCreate must run
 * before a selection, since it finds the widget and creates the animation player.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One tab of a group. It reacts when a press begins, shows its page, and can have a back history for its pages.</summary>
internal class TabButton : VantorUI, IPointerDown
{
    internal string? _id;
    internal bool _selected;
    internal bool _autoHandleClick = true;
    internal UI_SelectionWindow? _windowToDisplay;

    /// <summary>Called by <see cref="SelectTab"/> and <see cref="UnselectTab"/>. The events below are also raised by Select and Unselect.</summary>
    internal Action? _onSelectEvent;
    internal Action? _onDeselectEvent;

    internal Label? _textLabel;
    internal Label?[] _textLabels = [];
    internal NotificationWidget? _notificationWidget;
    internal Picture? _image;
    internal Picture? _image2;
    internal UISprite _stateOn = UISprite.Button_On;
    internal UISprite _stateOff = UISprite.Button_Off;
    internal Color _colorOn = Color.White;
    internal Color _colorOff = new(0.6627451f, 0.8039216f, 1);
    internal MotionClip? _animOnSelect;
    internal MotionClip? _animOnDeselect;
    internal SpriteBehaviour _spriteBehaviour = SpriteBehaviour.SpriteSwap;
    internal TextBehaviour _textBehaviour;

    /// <summary>Shows by its colour whether this is the chosen one.</summary>
    internal TabFace? _face;

    /// <summary>Whether the tab's pages have a navigation frame, that is a back history, of their own, and the name of that frame.</summary>
    internal bool _registerNavigationFrame;
    internal string _navigationFrameName = "";

    internal bool _canSelectOnStart = true;

    private AiOAnimation _aioAnimation = null!;
    private TabsWidget? _parentWidget;

    public event Action<TabButton>? OnSelectEvent;

    public event Action<TabButton>? OnDeselectEvent;

    internal enum SpriteBehaviour { None, SpriteSwap, ObjectSwap, Colorize }

    internal enum TextBehaviour { None, Bold_On_Selection, Hide_And_Show, Colorize }

    public string? ID { get => _id; set => _id = value; }

    /// <summary>Setting it only changes the looks.</summary>
    public bool IsSelected
    {
        get => _selected;
        set
        {
            _selected = value;
            UpdateUIBasedOnStatus();
        }
    }

    public UI_SelectionWindow? UIWindow => _windowToDisplay;

    public NotificationWidget? NotificationWidget => _notificationWidget;

    public Picture? Image { get => _image; set => _image = value; }

    public string? Text
    {
        // The first entry of _textLabels decides even if it is null; _textLabel is read only when
        // the array is empty. The setter upper-cases the text for _textLabel, so what is read back
        // from there can differ from what was set.
        get => _textLabels is [var first, ..] ? first?.Text : _textLabel?.Text;
        set
        {
            _textLabels.SetTextToLabels(value ?? "");
            _textLabel?.Text = value?.ToUpperInvariant() ?? "";
        }
    }

    private IEnumerable<Label> Labels => _textLabels.Append(_textLabel).OfType<Label>();

    public void SetWindowToDisplay(UI_SelectionWindow? window) => _windowToDisplay = window;

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (_autoHandleClick)
            SelectTab(displayWindow: true);
    }

    public virtual void SelectTab(bool displayWindow)
    {
        // Select makes the same check but returns nothing, so without this one _onSelectEvent
        // would run for a selection that didn't happen.
        if (!Owner.ActiveInTree)
            return;
        Select(displayWindow);
        _onSelectEvent?.Invoke();
    }

    public virtual void UnselectTab(bool hideWindow)
    {
        Unselect(hideWindow);
        _onDeselectEvent?.Invoke();
    }

    /// <summary>
    /// OnFirstFrame and TabsWidget.SelectButton enter here directly, so _onSelectEvent doesn't run
    /// for them.
    /// </summary>
    public void Select(bool displayWindow)
    {
        if (!Owner.ActiveInTree)
            return;
        // A selection made before the first frame keeps OnFirstFrame from selecting once more,
        // which would count as a repeated press.
        _canSelectOnStart = false;
        // Must be read before IsSelected is set below, or each selection would look like a
        // repeated one.
        bool isAgain = _selected;
        _parentWidget?.OnSelectButton(this);
        IsSelected = true;
        var frame = _registerNavigationFrame ? NavigationService.Instance.SelectFrame(_navigationFrameName, hidePrevious: true) : null;
        if (isAgain)
            frame?.ClearAllHistory(keepfirst: true);
        // Coming back to a tab whose frame can go back only replays its last history entry. A
        // repeated selection trims the history first, then replays the entry and also shows the
        // window. Without a frame this is false, and the window is simply shown.
        bool isReopened = frame != null && (isAgain || frame.CanGoBack);
        if (isReopened)
            frame!.ExecuteLastHistory();
        if (displayWindow && (isAgain || !isReopened))
            _windowToDisplay?.Show();
        if (!isAgain && _animOnSelect != null)
            _aioAnimation.Play(_animOnSelect, null);
        OnSelectEvent?.Invoke(this);
    }

    /// <summary>
    /// The widget calls this through UnselectTab for tabs that weren't selected too, so
    /// OnDeselectEvent can be raised without a change; only the animation depends on _selected, and
    /// so comes before the reset.
    /// </summary>
    public void Unselect(bool hideWindow)
    {
        if (hideWindow)
            _windowToDisplay?.Hide();
        if (_selected && _animOnDeselect != null)
            _aioAnimation.Play(_animOnDeselect, null);
        IsSelected = false;
        OnDeselectEvent?.Invoke(this);
    }

    public void UpdateUIBasedOnStatus()
    {
        UpdateSprites();
        UpdateTexts();
        _face?.IsChosen = _selected;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _image ??= Owner.Get<ImageExtended>();
        _parentWidget = Owner.GetAbove<TabsWidget>();
        _aioAnimation = AiOAnimation.Create(Owner);
        _parentWidget?.RegisterButton(this);
        UpdateUIBasedOnStatus();
    }

    protected override void OnFirstFrame()
    {
        // A tab that starts with _selected set reaches Select as a repeated selection: its window
        // is shown, but _animOnSelect isn't played.
        _windowToDisplay?.SetTabButton(this);
        if (_canSelectOnStart && _selected)
            Select(displayWindow: true);
    }

    private void UpdateSprites()
    {
        switch (_spriteBehaviour)
        {
            case SpriteBehaviour.SpriteSwap when _image is ImageExtended image:
                image.SpriteID = _selected ? _stateOn : _stateOff;
                break;
            case SpriteBehaviour.ObjectSwap when _image != null && _image2 != null:
                // The two pictures take turns: _image is active while the tab is unselected,
                // _image2 while it is selected.
                _image.Owner.Active = !_selected;
                _image2.Owner.Active = _selected;
                break;
            case SpriteBehaviour.Colorize when _image != null:
                _image.Color = _selected ? _colorOn : _colorOff;
                break;
        }
    }

    private void UpdateTexts()
    {
        foreach (var label in Labels)
        {
            switch (_textBehaviour)
            {
                case TextBehaviour.Bold_On_Selection:
                    label.FontStyle = _selected ? FontStyle.Bold : FontStyle.Normal;
                    break;
                case TextBehaviour.Hide_And_Show:
                    label.Enabled = _selected;
                    break;
                case TextBehaviour.Colorize:
                    label.Color = _selected ? _colorOn : _colorOff;
                    break;
            }
        }
    }
}
