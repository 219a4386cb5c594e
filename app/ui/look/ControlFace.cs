using Corvelle.Engine;

namespace Corvelle;

/// <summary>Makes the state of a control visible: it rises towards the light, sinks when it is pressed, and has a ring when the keys are there.</summary>
internal abstract class ControlFace : Component
{
    private readonly Control _control;
    private ControlState _before;
    private bool _isNew = true;

    protected ControlFace(Control control)
    {
        _control = control;
        control.LookChanged = () => Refresh();
    }

    public OuterEffect? Ring { get; init; }

    protected ControlState State => _control.State;

    protected bool IsOff => State == ControlState.Disabled;

    /// <summary>Shows the look for the present state.</summary>
    /// <returns>Shows what lies between the look of this moment and that one.</returns>
    protected abstract Action<float> Change();

    protected override void OnDeactivate() => _isNew = true;

    protected void Refresh(float? seconds = null)
    {
        if (Ring != null)
            Ring.Enabled = _control.IsSelected && Selection.IsByKeys;
        float time = seconds ?? (State == ControlState.Pressed ? Theme.PressTime : _before == ControlState.Pressed ? Theme.ReleaseTime : Theme.PointerTime);
        _before = State;
        Glide.Play(this, "look", _isNew ? 0 : time, Change());
        _isNew = !IsRunning;
    }
}
