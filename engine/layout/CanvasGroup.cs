namespace Corvelle.Engine;

/// <summary>Fades or disables its object and everything below it. The alpha of nested groups is multiplied.</summary>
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

    /// <summary>When false, buttons, toggles and fields below can't be used, but look as before. Other components still get pointer events.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>When false, the pointer hits what lies behind instead.</summary>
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
