namespace Corvelle.Engine;

/// <summary>
/// A component whose content has a size of its own: a text, a picture. Layout groups ask for it where no layout element
/// sets one; call <see cref="Layout.Changed"/> when that size changes.
/// </summary>
public interface IContentSize
{
    /// <summary>False when the content takes any size, as a plain rectangle does.</summary>
    public bool HasContentSize => true;

    /// <summary>The width at which nothing has to wrap.</summary>
    public float PreferredWidth { get; }

    public float PreferredHeight(float width);
}
