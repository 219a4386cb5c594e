using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Sets the distance between a page's sections and the edges of the window. In
/// portrait the margins are smaller, and the tabs are at the bottom.
/// </summary>
internal sealed class PageMargins : VantorComponent
{
    /// <summary>Width between the margins of a portrait window, at the default text size.</summary>
    public const float TallLine = 1130;

    /// <summary>Width between the margins in landscape, at the default text size. Pages don't get wider than this.</summary>
    private const float Line = 2016;

    /// <summary>More than any page's width, so that a section gets a whole line for itself.</summary>
    private const float WholeLine = 10_000;

    /// <summary>The content is below a header, so that the upper bar doesn't cover it.</summary>
    public bool IsBelowHeader { get; init; }

    /// <summary>The page has tabs of its own, which cover its top in addition to the upper bar.</summary>
    public bool IsUnderTabs { get; init; }

    /// <summary>The content is the last on the page, and keeps the room for the tabs below it.</summary>
    public bool IsLast { get; init; } = true;

    /// <summary>The width that a page has between its margins. It is limited, because very wide windows would stretch it too far.</summary>
    public static float Width => VantorUIRoot.Instance is { } root ? Math.Min(Line, root.Rect.Width - 2 * Side) : Line;

    /// <summary>Width of items of which two fit side by side in a portrait window.</summary>
    public static float HalfWidth => (Math.Min(Width, TallLine) - Theme.CardGap) / 2;

    public static float Side => SafeArea.IsLandscape ? Theme.Margin : Theme.MarginTall;

    /// <summary>A column for sections that are created with <see cref="Section"/>.</summary>
    public static SceneObject Column(string name, bool isBelowHeader = false, bool isUnderTabs = false) =>
        Theme.Column(name, Theme.GroupGap).Arranged(flow: Flow.Wrap, lineSpacing: 0)
            .With(new PageMargins { IsBelowHeader = isBelowHeader, IsUnderTabs = isUnderTabs });

    /// <summary>Creates the object of a section. It includes the gap above the section, so that a hidden one leaves no gap.</summary>
    /// <param name="width">Null for the whole line. In landscape, narrower sections can stand side by side.</param>
    public static SceneObject Section(string name, AIOAbstractSection section, float? width, params SceneObject[] content)
    {
        section._deactivateObjectByDefaultOnHide = false;
        var item = new SceneObject(name)
        {
            Components =
            {
                new Canvas(),
                new LayoutGroup
                {
                    Flow = Flow.Column,
                    Spacing = Theme.CardGap,
                    Padding = new(0, 0, AIOAbstractLibrarySection.GapAbove, 0),
                    Widths = ChildSize.Fit,
                },
                new LayoutElement { PreferredWidth = WholeLine, MinWidth = 0 }, section,
            },
        };
        if (width is { } part)
            item.Components.Add(new PartOfLine(part));
        item.Children.AddRange(content);
        return item;
    }

    protected override void OnCreate() => Arrange();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange()
    {
        var group = Owner.Get<LayoutGroup>()!;
        // Sections include the gap above them, so it is subtracted here.
        float top = IsBelowHeader ? (group.Flow == Flow.Wrap ? 0 : Theme.GroupGap) : AIONavBar.Height + Theme.TinyGap - AIOAbstractLibrarySection.GapAbove;
        if (IsUnderTabs)
            top = AIONavBar.Height + Theme.Margin - (group.Flow == Flow.Wrap ? AIOAbstractLibrarySection.GapAbove : 0);
        group.Padding = new(Side, Side, top, IsLast ? AIOTabbar.RoomBelow + Theme.SectionGap : 0);
    }

    /// <summary>Gives a section its share of the line, which is shorter when the reader has enlarged the text.</summary>
    private sealed class PartOfLine(float width) : VantorComponent
    {
        protected override void OnCreate() => OnAccessibilityChangeEventHandler();

        protected override void OnAccessibilityChangeEventHandler() =>
            Owner.Get<LayoutElement>()!.PreferredWidth = SafeArea.IsLandscape
                ? MathF.Floor(width * (Width - Theme.GroupGap) / (Line - Theme.GroupGap))
                : WholeLine;
    }
}
