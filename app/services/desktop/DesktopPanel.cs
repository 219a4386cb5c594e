using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Simulates a panel that a phone's system or an external service would show over the app. While it is open it gets all key presses.
/// Subclasses create themselves and call <c>Open</c>; closing destroys the panel.
/// </summary>
internal abstract class DesktopPanel : VantorUI
{
    internal const float Width = 656;

    private SceneObject _mainButton = null!;

    protected override bool IsOverOthers => true;

    /// <summary>Called for Escape.</summary>
    protected abstract void Dismiss();

    /// <summary>Opens a panel in the middle of the window, over a dimmed background.</summary>
    /// <param name="mainButton">The button that Enter presses.</param>
    /// <returns>The panel.</returns>
    protected SceneObject OpenPanel(SceneObject mainButton, params SceneObject[] content)
    {
        var panel = Theme.Panel(content).Sized(width: Width);
        panel.Get<Picture>()!.Color = Color.White;       // opaque
        Open(Stage(panel, mainButton), mainButton);
        return panel;
    }

    protected void Open(SceneObject stage, SceneObject mainButton)
    {
        _mainButton = mainButton;
        DeviceSheet.Open(stage);
        Show();
    }

    protected SceneObject Stage(SceneObject panel, SceneObject mainButton)
    {
        _mainButton = mainButton;
        return Popup.Stage(this, panel, ZOrder.Device).With(new Picture { Color = Theme.Dim });
    }

    /// <summary>Fades the panel out, then destroys it.</summary>
    protected void Close()
    {
        if (!IsShown)
            return;
        Hide();
        VantorRoutineHost.Start(End());
    }

    protected override void OnFrame()
    {
        if (!IsShown || !DeviceSheet.IsOnTop(Owner))
            return;
        if (!IsHere(Selection.Current))
            Selection.Current = _mainButton;
        if (!Input.WasPressed(Key.Escape))
            return;
        Input.Use(Key.Escape);                   // otherwise the app would go back a page as well
        Dismiss();
    }

    private bool IsHere(SceneObject? selected)
    {
        while (selected != null && selected != Owner)
            selected = selected.Parent;
        return selected != null;
    }

    private async Coroutine End()
    {
        await Wait.Seconds(Theme.ArriveTime + Host.FrameLength);
        Owner.Destroy();
    }
}
