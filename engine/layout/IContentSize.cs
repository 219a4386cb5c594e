namespace Corvelle.Engine;

/// <summary>A component whose content has a size of its own: a text, a picture. Layout groups ask for it where no layout element sets one.</summary>
public interface IContentSize
{
    /// <summary>The width at which nothing has to wrap.</summary>
    public float PreferredWidth { get; }

    public float PreferredHeight(float width);
}
