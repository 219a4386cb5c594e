namespace Corvelle.Engine;

/// <summary>Fades and disables everything below it together. Groups inside groups multiply.</summary>
public sealed class CanvasGroup : Component
{
    private float _alpha = 1;
    private bool _interactable = true;
    private bool _catchesPointer = true;

    public float Alpha
    {
        get => _alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_alpha == value)
                return;
            _alpha = value;
            Touch();
        }
    }

    /// <summary>Off, buttons, toggles and fields below are disabled. Others still hear the pointer.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            if (IsRunning)
                Control.RefreshBelow(Owner);
        }
    }

    /// <summary>Off, the pointer goes through to what lies behind.</summary>
    public bool CatchesPointer
    {
        get => _catchesPointer;
        set
        {
            _catchesPointer = value;
            Touch();
        }
    }

    protected override void OnActivate() => TellControls();

    protected override void OnDeactivate() => TellControls();

    private void TellControls()
    {
        if (!_interactable)
            Control.RefreshBelow(Owner);
    }

    private void Touch()
    {
        if (Owner != null)
            Owner.Touch();
    }
}
