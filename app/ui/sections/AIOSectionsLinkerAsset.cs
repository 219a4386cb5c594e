namespace Corvelle;

/// <summary>How the lists of the library look.</summary>
internal sealed class AIOSectionsLinkerAsset
{
    public enum LayoutStyle { VerticalList, HorizontalList }
}
