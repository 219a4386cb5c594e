using System.Reflection;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Shows the log and executes commands. A hidden touch gesture or three keys open it, after a password. The component is created
/// when the app starts; to keep that fast, its UI is built only when it is first opened.
/// </summary>
internal sealed partial class ConsoleUI : VantorComponent
{
    private const float Low = 0.33f, High = 0.66f;

    internal readonly SceneObject _consoleRootUI = new("Console") { Active = false };
    internal readonly SceneObject _consolePasswordUI = new("Password");
    internal readonly SceneObject _consoleLogUI = new("Log");
    internal readonly TextField _passwordInput = new() { IsSecret = true };
    internal readonly TextField _commandInput = new();

    /// <summary>Set by the build, see App.csproj. Null in a release, where the console can't be opened.</summary>
    internal string? _passwordMD5 =
        typeof(ConsoleUI).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(static entry => entry.Key == "ConsolePassword")?.Value;

    private SceneObject? _selectedBefore;
    private State _curState;

    /// <summary>The steps of the gesture (a finger at each side, a third between them that moves up and down again), then password and console.</summary>
    public enum State { IDLE, GESTURE_STEP_DOWN_START, GESTURE_STEP_MIDDLE_START, GESTURE_STEP_UP, GESTURE_STEP_MIDDLE_END, PASSWORD, OPEN }

    private enum Zone { Down, Middle, Up }

    public static ConsoleUI Instance => GetOrCreate<ConsoleUI>("Console");

    private bool IsOpen => _curState is State.PASSWORD or State.OPEN;

    /// <summary>The text field that is selected when the password prompt or the console opens.</summary>
    private SceneObject MainField => (_curState == State.PASSWORD ? _passwordInput : _commandInput).Owner;

    public void ValidatePassword() => GoToState(MD5.Md5Sum(_passwordInput.Text) == _passwordMD5 ? State.OPEN : State.IDLE);

    public void WrongPassword() => GoToState(State.IDLE);

    public void Close() => GoToState(State.IDLE);

    protected override void OnCreate()
    {
        LogManager.Instance.OnLogUpdate += LogUpdate;
        WhenDestroyed(() => LogManager.Instance.OnLogUpdate -= LogUpdate);
    }

    protected override void OnFrame()
    {
        if (_passwordMD5 == null)
            return;
        if (IsOpen)
            KeepKeys();
        else if (!(Input.IsHeld(Key.LeftShift) && Input.IsHeld(Key.RightShift) && Input.IsHeld(Key.RightControl)))
            GoToState(ReadMove() is { } move ? Follow(move) : State.IDLE);
        else if (_curState == State.IDLE)
            GoToState(State.PASSWORD);
    }

    /// <summary>Returns where the middle finger is; null if there aren't three fingers, or if the outer two aren't at half height.</summary>
    private static Zone? ReadMove()
    {
        if (Input.Touches.Count != 3)
            return null;
        var (left, right, middle) = (false, false, (Zone?)null);
        foreach (var touch in Input.Touches)
        {
            var place = touch / Host.Current.ScreenSize;
            bool isBetween = place.Y is >= Low and <= High;
            if (place.X <= Low)
                left = isBetween;
            else if (place.X >= High)
                right = isBetween;
            else
                middle = place.Y <= Low ? Zone.Down : place.Y >= High ? Zone.Up : Zone.Middle;
        }
        return left && right ? middle : null;
    }

    private State Follow(Zone move) => (_curState, move) switch
    {
        (State.IDLE, Zone.Down) => State.GESTURE_STEP_DOWN_START,
        (State.GESTURE_STEP_DOWN_START, Zone.Middle) => State.GESTURE_STEP_MIDDLE_START,
        (State.GESTURE_STEP_MIDDLE_START, Zone.Up) => State.GESTURE_STEP_UP,
        (State.GESTURE_STEP_UP, Zone.Middle) => State.GESTURE_STEP_MIDDLE_END,
        (State.GESTURE_STEP_MIDDLE_END, Zone.Down) => State.PASSWORD,
        (State.GESTURE_STEP_MIDDLE_START or State.GESTURE_STEP_UP, Zone.Down) => State.IDLE,
        (State.GESTURE_STEP_DOWN_START or State.GESTURE_STEP_MIDDLE_END, Zone.Up) => State.IDLE,
        _ => _curState,
    };

    private void GoToState(State state)
    {
        if (state == _curState)
            return;
        bool wasOpen = IsOpen;
        _curState = state;
        if (!wasOpen && !IsOpen)
            return;
        if (!wasOpen)
            _selectedBefore = Selection.Current;
        if (_consoleRootUI.Scene == null)
            Build();
        _passwordInput.Text = "";
        _consoleRootUI.Active = IsOpen;
        _consolePasswordUI.Active = state == State.PASSWORD;
        _consoleLogUI.Active = state == State.OPEN;
        Selection.Current = IsOpen ? MainField : Alive(_selectedBefore) ? _selectedBefore : null;
        ShowNewest();
    }

    /// <summary>Keeps the selection inside the console and handles Escape, so that no key reaches the screens behind it.</summary>
    private void KeepKeys()
    {
        if (_typeDropdown.IsOpen || !DeviceSheet.IsOnTop(_consoleRootUI))
            return;
        var selected = Selection.Current;
        while (selected != null && selected != _consoleRootUI)
            selected = selected.Parent;
        if (selected == null)
            Selection.Current = MainField;
        if (!Input.WasPressed(Key.Escape))
            return;
        Input.Use(Key.Escape);
        Close();
    }
}
