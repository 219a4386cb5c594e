namespace Corvelle.Engine;

/// <summary>What all stage graphics share.</summary>
public sealed class Stage
{
    private string[] _layers = [];
    private float _foot = 1;

    /// <summary>The sorting layers, farthest first. The program names them once.</summary>
    public static string[] Layers { get => Services.Get<Stage>()._layers; set => Services.Get<Stage>()._layers = value; }

    /// <summary>The height of the stage's lower edge in a portrait window, as a fraction of the window's height. By default the stage is at the top.</summary>
    public static float Foot { get => Services.Get<Stage>()._foot; set => Services.Get<Stage>()._foot = value; }
}
