using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the colour that buttons and text fields of a scene have under the pointer.</summary>
internal sealed class ColorButton : Component
{
    internal SceneObject?[] Buttons = [];

    protected override void OnFirstFrame()
    {
        if (Config.GetInstance() is not { } config)
            return;
        foreach (var item in Buttons)
        {
            if (!Alive(item))
                Log.Warning("A missing object was accessed", "Cannot set button colors");
            else if (((Control?)item.Get<Button>() ?? item.Get<TextField>()) is { Colors: { } colors } control)
                control.Colors = colors with { Pointer = config.HighlightedButtonColor };
        }
    }
}
