using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens a menu, which closes by itself after a while.</summary>
internal sealed class MenuOpen : Component
{
    internal bool AlreadyOpen;

    /// <summary>Holds the menu's screen.</summary>
    internal required SceneObject Menu;

    /// <summary>Where the down key leads while the menu is open, and while it is closed.</summary>
    internal SceneObject? NavigationNextOpen;

    internal SceneObject? NavigationNextClose;
    internal float secBeforeClose = 4;
    internal float elapseTime;

    public void Toggle()
    {
        if (AlreadyOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        elapseTime = 0;
        Set(open: true, NavigationNextOpen);
        Menu.Get<VantorUI>()?.Show();
    }

    public void Close()
    {
        Set(open: false, NavigationNextClose);
        Menu.Get<VantorUI>()?.Hide();
    }

    protected override void OnFrame()
    {
        if (!AlreadyOpen)
            return;
        elapseTime += Host.FrameLength;
        if (elapseTime <= secBeforeClose)
            return;
        elapseTime = 0;
        Close();
    }

    private void Set(bool open, SceneObject? next)
    {
        AlreadyOpen = open;
        Owner.Get<SwitchBackgroundImage>()?.Toggle();
        if (next != null)
            Owner.Get<Button>()?.Links.Down = next;
    }
}
