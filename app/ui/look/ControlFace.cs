using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the looks of controls: animates changes between control states, and shows a ring around a control selected by keyboard.</summary>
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

    /// <summary>Begins the change to the look of the current state.</summary>
    /// <returns>Sets the look for a progress from 0, the previous look, to 1, the new one.</returns>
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
