namespace Corvelle;

/// <summary>How the lists of the library look.</summary>
internal sealed class AIOSectionsLinkerAsset
{
    public const string Path = "StaticExtras/AIO Sections Linker Settings";

    public enum LayoutStyle { VerticalList, HorizontalList }
}
