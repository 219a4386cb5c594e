namespace Corvelle.Engine;

/// <summary>A graphic of the stage. It is drawn through the camera, and sorted by layer, order and depth before its place in the tree.</summary>
public abstract class StageGraphic : Graphic
{
    private string _layer = "";
    private int _order;

    /// <summary>A name from <see cref="Stage.Layers"/>; an unknown one lies behind them all.</summary>
    public string Layer { get => _layer; set => Set(ref _layer, value); }

    /// <summary>Z-order within the layer; larger values are in front.</summary>
    public int Order { get => _order; set => Set(ref _order, value); }

    /// <summary>Sets a field, and redraws the graphic if the value is new.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Redraw();
    }
}
