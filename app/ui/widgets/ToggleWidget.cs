using Corvelle.Engine;

namespace Corvelle;

/// <summary>A switch with one object for on and one for off.</summary>
internal sealed class ToggleWidget : VantorUI
{
    internal bool _isOn = true;
    internal SceneObject? _statusOn;
    internal SceneObject? _statusOff;
    internal Label? _label;

    /// <summary>Follows it where it is drawn as a switch.</summary>
    private readonly Toggle _switch = new();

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

    /// <summary>Draws it as a switch to press.</summary>
    public SceneObject Build(string name)
    {
        _switch.Changed = isOn => IsOn = isOn;
        return Theme.Toggle(name, _switch).With(this);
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
        _switch.SetQuietly(_isOn);
        if (_statusOn == null || _statusOff == null)
            return;
        _statusOn.Active = _isOn;
        _statusOff.Active = !_isOn;
    }
}
