using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Base of tests for lists, in a window of 540 × 960 pixels or 1242 × 2208 canvas units. Distances are in canvas units, positive is up.</summary>
public abstract class ListTest : AppTest
{
    private const float Units = 540 / 1242f;

    private static readonly Vector2 _middle = new(270, 480);

    /// <summary>Shows a list whose view is 1000 units high, with a content of the given height.</summary>
    private protected AIOVerticalScrollRect ShowList(float height, params SceneObject[] items)
    {
        var column = Theme.Column("Column", 0, items);
        column.Children.Add(new SceneObject("Rest").Sized(height: height - items.Length * 300));
        var view = AIOVerticalScrollRect.Template("List", column);
        view.Rect.Anchor = new(0.5f);
        view.Rect.SizeDelta = new(1000, 1000);
        Host.SetScreenSize(540, 960);
        Show(AppScenes.Root("UI", null, view));
        Host.Advance(2);
        return view.Get<AIOVerticalScrollRect>()!;
    }

    /// <summary>Presses a button in a row inside a list and drags it, one step in each frame. Steps are distances from the start, written "left,up".</summary>
    protected (bool MovedPage, bool MovedRow, int Clicks) DragButton(string way)
    {
        int clicks = 0;
        var buttons = Theme.Row("Items", 0,
            [.. Enumerable.Range(0, 9).Select(i => AiOClickableObject.Build($"{i}", new() { _onClickEvent = () => clicks++ }, 0).Sized(300, 300))]);
        var row = AIOHorizontalScrollRect.Template("Row", buttons).Sized(height: 300);
        var list = ShowList(3000, row);
        list.SetVerticalPosition(100);
        Host.Advance();
        var start = row.Rect.WorldCenter;
        Host.Tell(new InputEvent.PointerPressed(start));
        Host.Advance();
        Vector2 place = start;
        foreach (string step in way.Split(' '))
        {
            float[] by = [.. step.Split(',').Select(float.Parse)];
            place = start + new Vector2(-by[0], by[1]) * Units;
            Host.Tell(new InputEvent.PointerMoved(place));
            Host.Advance();
        }
        Host.Tell(new InputEvent.PointerReleased(place));
        Host.AdvanceSeconds(1);
        return (list.Scrolled != 100, row.Get<AIOHorizontalScrollRect>()!.Scrolled != 0, clicks);
    }

    /// <summary>Turns the wheel towards the reader, and waits until the list rests.</summary>
    protected void TurnWheel(int notches)
    {
        Host.Tell(new InputEvent.PointerMoved(_middle));
        Host.Tell(new InputEvent.Wheel(new(0, notches)));
        Host.AdvanceSeconds(1);
    }

    private static Vector2 At(float up) => _middle + new Vector2(0, up * Units);

    protected void Drag(params float[] ups)
    {
        Host.Tell(new InputEvent.PointerPressed(At(ups[0])));
        Host.Advance();
        foreach (float up in ups[1..])
            Move(up);
    }

    protected void Move(float up)
    {
        Host.Tell(new InputEvent.PointerMoved(At(up)));
        Host.Advance();
    }

    protected void Release(float up)
    {
        Host.Tell(new InputEvent.PointerReleased(At(up)));
        Host.Advance();
    }
}
