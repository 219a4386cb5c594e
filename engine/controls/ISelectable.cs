namespace Corvelle.Engine;

/// <summary>A component that makes its object selectable with arrow keys and Tab. Enter then presses it as the pointer would.</summary>
public interface ISelectable
{
    public bool CanBeSelected { get; }

    /// <summary>Fixed neighbours for the arrow keys. Without one, the nearest object in that direction is selected.</summary>
    public SelectionLinks? Links => null;

    public void OnSelected() { }

    public void OnDeselected() { }
}

/// <summary>Fixed neighbours; null means the nearest one in that direction.</summary>
public sealed class SelectionLinks
{
    public SceneObject? Left { get; set; }

    public SceneObject? Right { get; set; }

    public SceneObject? Up { get; set; }

    public SceneObject? Down { get; set; }
}

/// <summary>A component that accepts text while it is selected. It receives keys before they move the selection.</summary>
public interface ITextInput
{
    /// <returns>True if the key was handled.</returns>
    public bool OnKey(InputEvent.KeyPressed key);

    public void OnTyped(string text);

    public void OnComposing(string text);
}
