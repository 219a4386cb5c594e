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
