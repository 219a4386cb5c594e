namespace Corvelle.Engine;

/// <summary>What all stage graphics share.</summary>
public sealed class Stage
{
    private string[] _layers = [];
    private float _foot = 1;

    /// <summary>The sorting layers, farthest first. The program names them once.</summary>
    public static string[] Layers { get => Services.Get<Stage>()._layers; set => Services.Get<Stage>()._layers = value; }

    /// <summary>In a tall window: how high the lower edge of the stage lies, as a part of the height. At first the stage is as high as it can be.</summary>
    public static float Foot { get => Services.Get<Stage>()._foot; set => Services.Get<Stage>()._foot = value; }
}
