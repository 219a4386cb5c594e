using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class CharacterInstanceDisplayPSD
{
    /// <summary>The tree of a figure's layers and groups.</summary>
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

        /// <summary>The expression that was loaded last.</summary>
        public string RawExpression { get; private set; } = "";

        public IReadOnlyList<StageSprite> SpriteRenderers => _listRenderers ??= [.. ItemsList.SelectMany(static item => item.SpriteRenderers)];

        /// <summary>Whether a layer is shown that belongs to certain expressions only.</summary>
        public bool HasExpression => ItemsActivatedNames.Any(static name => name.Contains('-') && !name.Contains(PSDSprite.Except));

        public IEnumerable<string> ItemsActivatedNames => NamesOfShown(SpriteRenderers);

        /// <param name="expression">The figure's name and the keywords for its layers, separated by "_".</param>
        public void LoadExpression(string expression)
        {
            BlinkExceptions.Read();
            expression = expression[(expression.IndexOf('/') + 1)..];          // without the universe, which may precede it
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

    /// <summary>A list of the expressions in which a figure doesn't blink. All figures share it.</summary>
    private sealed class BlinkExceptions
    {
        private Json _node = Json.None;

        /// <summary>Reads the list from the configuration, unless it was found before.</summary>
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
