using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// What the pointer did. Each kind of event goes by itself to the nearest object at or above the place that was hit
/// with a component for that kind: a button in a list takes the click and leaves the drag to the list.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left corner.</summary>
    public required Vector2 Position { get; init; }

    /// <summary>Notches, positive towards the reader.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>The topmost object where the pointer is, or where it was pressed.</summary>
    public SceneObject? Hit { get; init; }

    /// <summary>Somebody has dealt with it. Nothing follows from it by itself.</summary>
    public bool IsUsed { get; set; }

    /// <summary>Said at a press that stops something which moved: no click comes of it.</summary>
    public bool IsNoClick { get; set; }

    /// <summary>The object that is selected now, also when the event is read later.</summary>
    public SceneObject? Selected => Selection.Current;
}

public interface IPointerDown
{
    public void OnPointerDown(PointerEvent e);
}

/// <summary>Goes to the object that got the pointer-down, if there was one.</summary>
public interface IPointerUp
{
    public void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released on the same object, without a drag in between.</summary>
public interface IPointerClick
{
    public void OnPointerClick(PointerEvent e);

    /// <summary>A press that may become a click has begun (true), or is over or lost to a drag.</summary>
    public void OnPress(bool isHeld) { }

    /// <summary>What the pointer looks like here. A hand belongs to a thing that can be pressed, not to a whole page.</summary>
    public PointerShape Shape => PointerShape.Arrow;
}

public enum PointerShape { Arrow, Hand, Text }

/// <summary>Beside what takes a click: nothing is spent or left by it. Who taps on and on gets on.</summary>
public class AllowQuickTaps : Component
{
    /// <summary>Seconds for which it has to stand there before it hears her. The longer she is to look at it first, the more.</summary>
    public double After { get; init; } = 0.5;

    /// <summary>While nothing lies over it Space is for it, whatever button is selected.</summary>
    public bool ReservesSpaceKey { get; init; }
}

/// <summary>Beside what takes clicks in place of something that is seen already: who insists there is heard when it has gone.</summary>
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

/// <summary>Holds the last position, which no drag event has told.</summary>
public interface IEndDrag
{
    public void OnEndDrag(PointerEvent e);
}

public interface IWheel
{
    public void OnWheel(PointerEvent e);
}
