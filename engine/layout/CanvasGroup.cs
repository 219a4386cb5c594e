namespace Corvelle.Engine;

/// <summary>Fades and disables everything below it together. Groups inside groups multiply.</summary>
public sealed class CanvasGroup : Component
{
    private float _alpha = 1;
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

    /// <summary>Off, buttons, toggles and fields below can't be used, though they look as before. Others still hear the pointer.</summary>
    public bool Interactable { get; set; } = true;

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

    private void Touch()
    {
        if (Owner != null)
            Owner.Touch();
    }
}
