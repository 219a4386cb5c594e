namespace Corvelle.Engine;

/// <summary>Base of buttons, toggles and fields: handles their disabled, selected and pressed states.</summary>
public abstract class Control : Component, ISelectable, IPointerClick, IPointerEnter, IPointerExit
{
    private bool _interactable = true;
    private ControlColors? _colors;
    private bool _isHeld;

    public bool Interactable
    {
        get => _interactable;
        set
        {
            _interactable = value;
            Refresh();
        }
    }

    /// <summary>True if neither the control nor a <see cref="CanvasGroup"/> above it is disabled.</summary>
    public bool IsInteractable
    {
        get
        {
            for (var at = Owner; at != null; at = at.Parent)
            {
                if (at.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            }
            return _interactable;
        }
    }

    /// <summary>The graphic that is tinted with the <see cref="Colors"/>.</summary>
    public Graphic? Target { get; set; }

    public ControlColors? Colors
    {
        get => _colors;
        set
        {
            _colors = value;
            Paint(atOnce: true);
        }
    }

    /// <summary>Updates the look apart from the colours. Called when the state or the value has changed, and on activation.</summary>
    public Action? LookChanged { get; set; }

    public ControlState State { get; private set; }

    public bool IsSelected => Selection.Current == Owner;

    public SelectionLinks Links { get; init; } = new();

    SelectionLinks? ISelectable.Links => Links;

    bool ISelectable.CanBeSelected => IsInteractable;

    PointerShape IPointerClick.Shape => !IsInteractable ? PointerShape.Arrow : this is ITextInput ? PointerShape.Text : PointerShape.Hand;

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        e.IsUsed = true;
        if (IsInteractable)
            Press();
    }

    void IPointerClick.OnPress(bool isHeld)
    {
        _isHeld = isHeld;
        Refresh();
    }

    void IPointerEnter.OnPointerEnter(PointerEvent e) => Refresh();

    void IPointerExit.OnPointerExit(PointerEvent e) => Refresh();

    void ISelectable.OnSelected()
    {
        Refresh();
        OnSelectedChanged(true);
    }

    void ISelectable.OnDeselected()
    {
        Refresh();
        OnSelectedChanged(false);
    }

    /// <summary>Called when the control is clicked, or pressed with a key, while it isn't disabled.</summary>
    protected abstract void Press();

    protected virtual void OnSelectedChanged(bool isSelected) { }

    protected override void OnActivate()
    {
        State = FindState();
        Paint(atOnce: true);
        LookChanged?.Invoke();
    }

    protected override void OnDeactivate()
    {
        _isHeld = false;
        Selection.Leave(Owner);
    }

    private void Refresh()
    {
        if (!IsRunning || FindState() is var state && state == State)
            return;
        State = state;
        Paint(atOnce: false);
        LookChanged?.Invoke();
    }

    private ControlState FindState()
    {
        if (!_interactable)                      // a disabled group doesn't count: it is usually fading out, and should keep its look
            return ControlState.Disabled;
        if (_isHeld)
            return ControlState.Pressed;
        if (IsSelected)
            return ControlState.Selected;
        return Pointer.IsOver(Owner) ? ControlState.Pointer : ControlState.Normal;
    }

    private void Paint(bool atOnce)
    {
        if (Target is not { } target || _colors is not { } colors || !IsRunning)
            return;
        StopRoutine(nameof(Fade));
        if (atOnce || colors.Fade <= 0)
            target.Color = colors.Of(State);
        else
            StartRoutine(nameof(Fade), Fade(target, colors));
    }

    private async Coroutine Fade(Graphic target, ControlColors colors)
    {
        var (from, to) = (target.Color, colors.Of(State));
        for (float t = Host.FrameLength; t < colors.Fade; t += Host.FrameLength)
        {
            target.Color = Color.Lerp(from, to, t / colors.Fade);
            await Wait.Frame;
        }
        target.Color = to;
    }
}

public enum ControlState { Normal, Pointer, Pressed, Selected, Disabled }

/// <summary>The colours of a control's target in each state, and the seconds from one to the next.</summary>
public sealed record ControlColors(Color Normal, Color Pointer, Color Pressed, Color Selected, Color Disabled, float Fade = 0.1f)
{
    public Color Of(ControlState state) => state switch
    {
        ControlState.Pointer => Pointer,
        ControlState.Pressed => Pressed,
        ControlState.Selected => Selected,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
