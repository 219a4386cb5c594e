using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class CharacterInstanceDisplayPSD
{
    /// <summary>The layers of a figure as they lie over one another.</summary>
    internal sealed class PSDHierarchy
    {
        private readonly SceneObject _root;
        private StageSprite[]? _listRenderers;

        public PSDHierarchy(CharacterInstanceDisplayPSD controller, SceneObject root)
        {
            (Controller, _root) = (controller, root);
            ItemsList = [.. _root.Children.Select(child => PSDItem.Mirror(this, child, parent: null))];
        }

        public CharacterInstanceDisplayPSD Controller { get; }

        public IReadOnlyList<PSDItem> ItemsList { get; }

        /// <summary>The last one that was shown.</summary>
        public string RawExpression { get; private set; } = "";

        public IReadOnlyList<StageSprite> SpriteRenderers => _listRenderers ??= [.. ItemsList.SelectMany(static item => item.SpriteRenderers)];

        /// <summary>Something is shown that only some expressions have.</summary>
        public bool HasExpression => ItemsActivatedNames.Any(static name => name.Contains('-') && !name.Contains(PSDSprite.Except));

        public IEnumerable<string> ItemsActivatedNames => NamesOfShown(SpriteRenderers);

        /// <param name="expression">The figure's name, then what it shows, with "_" between.</param>
        public void LoadExpression(string expression)
        {
            BlinkExceptions.Read();
            expression = expression[(expression.IndexOf('/') + 1)..];          // it may name the figure's universe
            RawExpression = expression;
            string[] keywords = expression.Split('_');
            if (keywords.Length > 1)
                keywords = keywords[1..];
            PSDGroup? replacement = null;
            foreach (var item in ItemsList)
            {
                item.Load(keywords);
                if (expression.Contains('_') && item is PSDGroup { Type: PSDGroup.GroupType.Override, HasChildrenActive: true } group)
                    replacement = group;
            }
            if (replacement == null)
                return;
            foreach (var item in ItemsList)
            {
                if (item != replacement)
                    item.HideAllSprites();
            }
        }
    }

    /// <summary>For each figure, the expressions in which it keeps its eyes open. All figures share the list.</summary>
    private sealed class BlinkExceptions
    {
        private Json _node = Json.None;

        /// <summary>Looks for the list as long as it isn't there.</summary>
        public static void Read()
        {
            var exceptions = Services.Get<BlinkExceptions>();
            if (!exceptions._node.HasValue)
                exceptions._node = GetConfigRootJSONNode(null)["blink_exceptions"];
        }

        public static bool Contain(string expression) => Services.Get<BlinkExceptions>()._node[expression.Split('_')[0]] is { Kind: JsonKind.List } words
            && words.Items.Any(word => expression.Contains($"_{word.Text}"));
    }
}
