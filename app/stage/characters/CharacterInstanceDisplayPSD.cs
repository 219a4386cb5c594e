using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Displays a figure that consists of layers. Their names determine when they are visible: "mara_happy_blush" shows Mara with all layers
/// for "happy" or "blush".
/// </summary>
internal sealed partial class CharacterInstanceDisplayPSD : CharacterInstanceDisplay
{
    /// <summary>Null before <see cref="Init"/>.</summary>
    public PSDHierarchy? PSD { get; private set; }

    public override void Init()
    {
        if (PSD != null)
            return;
        var tree = Owner.Children[0];
        PSD = new PSDHierarchy(this, tree);
        tree.Active = true;
        _currentLayerRenderers = PSD.SpriteRenderers;
    }

    public override void ShowLayer(string expression)
    {
        Init();
        PSD!.LoadExpression(expression);
        if (PSD.HasExpression || !expression.Contains('_'))
            return;
        PSD.LoadExpression(CalmOf(expression));
        if (PSD.HasExpression)
            ReportMissing(expression);
        else
            PSD.LoadExpression(expression);      // the figure has no expressions at all
    }

    public override void HideAllLayers()
    {
        Init();
        foreach (var item in PSD!.ItemsList)
            item.HideAllSprites();
    }

    private static IEnumerable<string> NamesOfShown(IEnumerable<StageSprite> layers) =>
        layers.Where(static layer => layer.Owner.Active).Select(static layer => layer.Owner.Name);
}
