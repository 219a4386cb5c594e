namespace Corvelle.Engine;

/// <summary>On or off; each click turns it.</summary>
public class Toggle : Control
{
    private bool _isOn;

    /// <summary>Writing another value tells <see cref="Changed"/>.</summary>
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

    /// <summary>Writes the value without telling <see cref="Changed"/>.</summary>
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
