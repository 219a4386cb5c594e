namespace Corvelle.Engine;

/// <summary>A control that is on or off; each click toggles it.</summary>
public class Toggle : Control
{
    private bool _isOn;

    /// <summary>Setting another value calls <see cref="Changed"/>.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            SetQuietly(value);
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>Sets the value without calling <see cref="Changed"/>.</summary>
    public void SetQuietly(bool isOn)
    {
        if (_isOn == isOn)
            return;
        _isOn = isOn;
        if (IsRunning)
            LookChanged?.Invoke();
    }

    protected override void Press() => IsOn = !_isOn;
}
