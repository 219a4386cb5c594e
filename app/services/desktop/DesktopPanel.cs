using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// What a phone's system or another company's service would lay over the app: as long as it is there, the keys speak to it alone.
/// Who opens one makes it and calls <c>Open</c>; it ends when it is closed.
/// </summary>
internal abstract class DesktopPanel : VantorUI
{
    internal const float Width = 656;

    private SceneObject _mainButton = null!;

    protected override bool IsOverOthers => true;

    /// <summary>What Escape does.</summary>
    protected abstract void Dismiss();

    /// <summary>A panel in the middle of the window, which dims.</summary>
    /// <param name="mainButton">Enter presses it.</param>
    /// <returns>The panel.</returns>
    protected SceneObject OpenPanel(SceneObject mainButton, params SceneObject[] content)
    {
        var panel = Theme.Panel(content).Sized(width: Width);
        panel.Get<Picture>()!.Color = Color.White;       // nothing may shine through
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

    /// <summary>Fades, and is gone.</summary>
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
        Input.Use(Key.Escape);                   // it goes no page back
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
