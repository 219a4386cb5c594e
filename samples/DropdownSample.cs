/*
 * Puts a dropdown together from its parts and checks that options can be added while its list is
 * open, and chosen by tap or by key. Build makes the ground, the caption and the list, and passes
 * MakeItem to the dropdown, which makes the rows with it. Play works on the same dropdown through
 * _sources, so Build has to run first.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A dropdown to which options are added while its list is open.</summary>
internal sealed class DropdownSample : Sample
{
    private Dropdown _sources = null!;

    public override SceneObject Build()
    {
        // The caption lies over the dropdown's ground, so it lets presses through to it.
        var caption = new Label { Style = Parts.Body, CatchesPointer = false };
        var items = new SceneObject("Items") { Components = { new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit, Padding = new(8) } } };
        // The open list reaches from 192 to 528 down the page and covers the button Behind, at 224
        // to 312. Its own canvas with a high order keeps it on top, although that button comes
        // later in the page.
        var list = new SceneObject("List")
        {
            Components = { new Canvas { OverridesOrder = true, Order = 100 }, Theme.Background(16, Theme.Saltlight.Lift) },
            Children = { items },
        };
        var ground = Theme.Background(16, Theme.Saltlight.Key);
        _sources = new Dropdown
        {
            Caption = caption,
            List = list,
            Items = items,
            Item = MakeItem,
            Target = ground,
            Colors = new(Theme.Saltlight.Key, Theme.Saltlight.KeyUnderPointer, Theme.Saltlight.KeyPressed, Theme.Saltlight.Key, Theme.OffGround),
        };
        _sources.Add("ALL");
        items.Rect.Fill();
        var words = new SceneObject("Words") { Components = { caption } };
        words.Rect.Fill(left: 28);
        return Parts.Page("Dropdowns",
            new SceneObject("Sources") { Components = { ground, _sources }, Children = { words, list.At(0, 96, 480, 336) } }.At(96, 96, 480, 88),
            Parts.Button("Behind").At(96, 224, 480, 88));
    }

    public override async Coroutine Play()
    {
        _sources.Add("SceneService");
        _sources.Add("Библиотека");
        await Picture("closed");
        await Tap("Sources");
        // Added while the list is open; the frame after it gives the new row time to be laid out
        // before the picture.
        _sources.Add("A source that has only just spoken");
        await Wait.Frame;
        await Picture("open");
        await Tap("Библиотека");
        // Options count from 0 in the order they were added: ALL is 0, SceneService 1 and
        // Библиотека 2.
        Check(_sources.Selected == 2 && !_sources.IsOpen, "a tap picks the option and closes the list");
        await Tap("Sources");
        await Tap(new System.Numerics.Vector2(1000, 100));
        Check(!_sources.IsOpen, "a press elsewhere closes the list");
        // Tab moves to the dropdown and Enter opens it. Up then goes from option 2 to 1, and the
        // second Enter picks that.
        await Press(Key.Tab);
        await Press(Key.Enter);
        await Press(Key.Up);
        await Picture("keys");
        await Press(Key.Enter);
        Check(_sources.Selected == 1, "Up and Enter choose the option above");
    }

    private static SceneObject MakeItem(string option, bool isSelected)
    {
        var ground = Theme.Background(12, Theme.Saltlight.Lift);
        var words = Parts.Text(option, Parts.Body with { Color = isSelected ? Theme.Saltlight.Accent : Theme.Ink, MaxLines = 1 });
        words.Rect.Fill(left: 20);
        var colors = new ControlColors(Theme.Saltlight.Lift, Theme.Saltlight.Key, Theme.Saltlight.Paper, Theme.Saltlight.Lift, Theme.Saltlight.Lift);
        // Named after its option, so that Play can tap a row by its text. The row's height is
        // fixed here, because the column takes it from the layout element.
        return new SceneObject(option)
        {
            Components = { ground, new Button { Target = ground, Colors = colors }, new LayoutElement { PreferredHeight = 80 } },
            Children = { words },
        };
    }
}
