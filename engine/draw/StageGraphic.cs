namespace Corvelle.Engine;

/// <summary>A graphic of the stage: seen through the camera, sorted by layer, order and depth instead of the tree alone.</summary>
public abstract class StageGraphic : Graphic
{
    private string _layer = "";
    private int _order;

    /// <summary>A name from <see cref="Stage.Layers"/>; an unknown one lies behind them all.</summary>
    public string Layer { get => _layer; set => Set(ref _layer, value); }

    /// <summary>Within the layer, larger is nearer.</summary>
    public int Order { get => _order; set => Set(ref _order, value); }

    /// <summary>Stores a value and draws anew when it is another one.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Redraw();
    }
}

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
