using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button that opens the debug menu. It needs two quick clicks, because a single one can easily happen by mistake while reading.</summary>
internal sealed class UI_DebugMenu : VantorUI
{
    internal required VantorUI _mainWindow;

    /// <summary>Windows that are closed together with the main window.</summary>
    internal required VantorUI[] _otherWindows;

    internal int _numberClickToActivate = 2;

    /// <summary>Seconds within which the clicks have to follow each other.</summary>
    internal float _thresholdTime = 1;

    private int _currentNumberClick;
    private float _currentTimebetweenClick;

    public SceneObject Build() => Theme.IconButton("OpenDebugMenu", IconName.Options, UI_Click, size: Theme.SmallHeight).With(this);

    public void UI_Click()
    {
        _currentNumberClick++;
        if (_currentNumberClick < _numberClickToActivate)
            return;
        OpenMainWindow();
        Reset();
    }

    public void OpenMainWindow() => _mainWindow.Show();

    public void CloseMainWindow()
    {
        _mainWindow.Hide();
        foreach (var window in _otherWindows)
            window.Hide();
    }

    public void Reset() => (_currentNumberClick, _currentTimebetweenClick) = (0, 0);

    protected override void OnFrame()
    {
        if (_currentNumberClick == 0 || _currentNumberClick == _numberClickToActivate)
            return;
        _currentTimebetweenClick += Host.FrameLength;
        if (_currentTimebetweenClick >= _thresholdTime)
            Reset();
    }
}
