using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class CharacterInstanceDisplayPSD
{
    /// <summary>A layer, or a group of them.</summary>
    internal abstract class PSDItem(PSDHierarchy psdHierarchy, SceneObject @object, PSDGroup? parent)
    {
        protected readonly SceneObject _object = @object;

        public PSDHierarchy PSDHierarchy => psdHierarchy;

        /// <summary>The group that contains it; null at the top level.</summary>
        public PSDGroup? Parent => parent;

        /// <summary>Null if its object was destroyed.</summary>
        public string? Name => Alive(_object) ? _object.Name : null;

        public bool IsActive => _object.Active;

        public abstract IEnumerable<StageSprite> SpriteRenderers { get; }

        public static PSDItem Mirror(PSDHierarchy hierarchy, SceneObject layer, PSDGroup? parent) =>
            layer.Children.Count > 0 ? new PSDGroup(hierarchy, layer, parent) : new PSDSprite(hierarchy, layer, parent);

        /// <summary>Shows the layers that match the keywords, and hides the others.</summary>
        public abstract void Load(IReadOnlyList<string> keywords);

        public virtual void Show() => _object.Active = true;

        public abstract void HideAllSprites();
    }

    internal sealed class PSDGroup : PSDItem
    {
        public PSDGroup(PSDHierarchy psdHierarchy, SceneObject @object, PSDGroup? parent) : base(psdHierarchy, @object, parent) =>
            Children = [.. @object.Children.Select(child => Mirror(psdHierarchy, child, this))];

        public enum GroupType
        {
            Normal,

            /// <summary>While a layer of this group is shown, all other layers are hidden, for example for a figure that is seen from behind.</summary>
            Override,
        }

        public IReadOnlyList<PSDItem> Children { get; }

        public GroupType Type => _object.Name.Contains('=') ? GroupType.Override : GroupType.Normal;

        public bool HasChildrenActive => Children.Any(static child => child.IsActive);

        public override IEnumerable<StageSprite> SpriteRenderers => Children.SelectMany(static child => child.SpriteRenderers);

        public IEnumerable<string> ChildrenActivatedNames => NamesOfShown(SpriteRenderers);

        public override void Load(IReadOnlyList<string> keywords)
        {
            foreach (var child in Children)
                child.Load(keywords);
        }

        public override void HideAllSprites()
        {
            foreach (var child in Children)
                child.HideAllSprites();
        }
    }
}
