using Corvelle.Engine;

namespace Corvelle;

/// <summary>A switch with one object for on and one for off.</summary>
internal sealed class ToggleWidget : VantorUI
{
    internal bool _isOn = true;
    internal SceneObject? _statusOn;
    internal SceneObject? _statusOff;
    internal Label? _label;

    /// <summary>The control that shows the state if the widget was made by <see cref="Build"/>.</summary>
    private readonly Toggle _switch = new();

    /// <summary>Raised each time that <see cref="IsOn"/> is set to true, even if it was true before.</summary>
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

    /// <summary>Builds an object that shows the widget as a switch.</summary>
    public SceneObject Build(string name)
    {
        _switch.Changed = isOn => IsOn = isOn;
        return Theme.Toggle(name, _switch).With(this);
    }

    /// <summary>Sets the state without raising an event.</summary>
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
