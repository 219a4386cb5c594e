using Corvelle.Engine;

namespace Corvelle;

/// <summary>A switch with one object for on and one for off.</summary>
internal sealed class ToggleWidget : VantorUI
{
    internal bool _isOn = true;
    internal SceneObject? _statusOn;
    internal SceneObject? _statusOff;
    internal Label? _label;

    /// <summary>It was switched on, perhaps while it was on.</summary>
    public event Action? OnEvent;

    public event Action? OffEvent;

    public string? Text
    {
        get => _label?.Text;
        set => _label?.Text = value;
    }

    public bool IsOn
    {
        get => _isOn;
        set
        {
            _isOn = value;
            (value ? OnEvent : OffEvent)?.Invoke();
            UpdateVisuals();
        }
    }

    /// <summary>Sets it without telling anybody.</summary>
    public void Init(bool state)
    {
        _isOn = state;
        UpdateVisuals();
    }

    public void UI_Click() => IsOn = !IsOn;

    private void UpdateVisuals()
    {
        if (_statusOn == null || _statusOff == null)
            return;
        _statusOn.Active = _isOn;
        _statusOff.Active = !_isOn;
    }
}
