using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// An event of the pointer. Each kind is sent separately to the nearest object, from the one that was hit upwards, that has
/// a component for this kind: a button in a list gets the click, and the list gets the drag.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left corner.</summary>
    public required Vector2 Position { get; init; }

    /// <summary>Notches, positive towards the reader and to the right.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>The topmost object where the pointer is, or where it was pressed.</summary>
    public SceneObject? Hit { get; init; }

    /// <summary>Set by handlers that have processed the event. It has no effect by itself.</summary>
    public bool IsUsed { get; set; }

    /// <summary>Set by a handler if the press only stops something that was moving: no click follows then.</summary>
    public bool IsNoClick { get; set; }

    /// <summary>The object that is selected now, also when the event is read later.</summary>
    public SceneObject? Selected => Selection.Current;
}

public interface IPointerDown
{
    public void OnPointerDown(PointerEvent e);
}

/// <summary>Goes to the object that got the pointer-down if that also handles this event, otherwise to the nearest one that does.</summary>
public interface IPointerUp
{
    public void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same object, without a drag in between.</summary>
public interface IPointerClick
{
    public void OnPointerClick(PointerEvent e);

    /// <summary>Called with true when a press begins that may become a click, and with false when it ends or becomes a drag.</summary>
    public void OnPress(bool isHeld) { }

    /// <summary>Shape of the pointer over this object. Use the hand for things that can be pressed, not for whole pages.</summary>
    public PointerShape Shape => PointerShape.Arrow;
}

public enum PointerShape { Arrow, Hand, Text }

/// <summary>
/// Marks a clickable object as harmless: its click neither buys anything nor leaves a page. Quick taps at one place may therefore
/// press it although it has just appeared, while other new objects ignore them, because the reader hasn't seen them yet.
/// </summary>
public class AllowQuickTaps : Component
{
    /// <summary>Seconds after its appearance from which quick taps press it. Use more if there is something to read first.</summary>
    public double After { get; init; } = 0.5;

    /// <summary>Reserves the space bar for this object while nothing covers it, whatever button is selected.</summary>
    public bool ReservesSpaceKey { get; init; }
}

/// <summary>Marks an object that covers visible content for a moment. What it uncovers doesn't count as newly appeared for quick taps.</summary>
public sealed class TemporaryCover : Component;

/// <summary>Goes to every object from the one that was hit up to the root.</summary>
public interface IPointerEnter
{
    public void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    public void OnPointerExit(PointerEvent e);
}

/// <summary>A press that may become a drag.</summary>
public interface IPotentialDrag
{
    public void OnPotentialDrag(PointerEvent e);
}

public interface IBeginDrag
{
    public void OnBeginDrag(PointerEvent e);
}

/// <summary>Once a frame at most, with the newest position.</summary>
public interface IDrag
{
    public void OnDrag(PointerEvent e);
}

/// <summary>Its position may be newer than that of the last drag event.</summary>
public interface IEndDrag
{
    public void OnEndDrag(PointerEvent e);
}

public interface IWheel
{
    public void OnWheel(PointerEvent e);
}
