namespace Corvelle.Engine;

/// <summary>A component whose object arrow keys and Tab can reach. Enter then presses it as the pointer would.</summary>
public interface ISelectable
{
    public bool CanBeSelected { get; }

    /// <summary>Where arrow keys lead from here, before any search.</summary>
    public SelectionLinks? Links => null;

    public void OnSelected() { }

    public void OnDeselected() { }
}

/// <summary>Fixed neighbours; none means the nearest one that way.</summary>
public sealed class SelectionLinks
{
    public SceneObject? Left { get; set; }

    public SceneObject? Right { get; set; }

    public SceneObject? Up { get; set; }

    public SceneObject? Down { get; set; }
}

/// <summary>A selected component that types: it hears keys before they move the selection.</summary>
public interface ITextInput
{
    /// <returns>True when the key was for it.</returns>
    public bool OnKey(InputEvent.KeyPressed key);

    public void OnTyped(string text);

    public void OnComposing(string text);
}
