using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps the sections of a page away from the edges of the window: less in a tall one, where the tabs stand below.</summary>
internal sealed class PageMargins : VantorComponent
{
    /// <summary>Between the margins of a tall window at the usual size.</summary>
    public const float TallLine = 1130;

    /// <summary>The same of a wide one.</summary>
    private const float Line = 2016;

    /// <summary>A width that leaves no room for others beside it.</summary>
    private const float WholeLine = 10_000;

    /// <summary>The bar of the menus doesn't lie over it.</summary>
    public bool IsBelowHeader { get; init; }

    /// <summary>Beside the bar, the page's own tabs lie over it.</summary>
    public bool IsUnderTabs { get; init; }

    /// <summary>Nothing follows it on the page.</summary>
    public bool IsLast { get; init; } = true;

    /// <summary>Between the margins of the window, or of one that is wider than a page gets.</summary>
    public static float Width => VantorUIRoot.Instance is { } root ? Math.Min(Line, root.Rect.Width - 2 * Side) : Line;

    /// <summary>For things of which two fill the line of a tall window.</summary>
    public static float HalfWidth => (Math.Min(Width, TallLine) - Theme.CardGap) / 2;

    public static float Side => SafeArea.IsLandscape ? Theme.Margin : Theme.MarginTall;

    /// <summary>For sections made by <see cref="Section"/>.</summary>
    public static SceneObject Column(string name, bool isBelowHeader = false, bool isUnderTabs = false) =>
        Theme.Column(name, Theme.GroupGap).Arranged(flow: Flow.Wrap, lineSpacing: 0).With(new PageMargins { IsBelowHeader = isBelowHeader, IsUnderTabs = isUnderTabs });

    /// <summary>A part of a page. The gap above it is its own, so that one that hides leaves none.</summary>
    /// <param name="width">Less than the page's lets others stand beside it in a wide window.</param>
    public static SceneObject Section(string name, AIOAbstractSection section, float? width, params SceneObject[] content)
    {
        section._deactivateObjectByDefaultOnHide = false;
        var item = new SceneObject(name)
        {
            Components =
            {
                new Canvas(), new LayoutGroup { Flow = Flow.Column, Spacing = Theme.CardGap, Padding = new(0, 0, AIOAbstractLibrarySection.GapAbove, 0), Widths = ChildSize.Fit },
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
        // Sections bring the gap above them along.
        float top = IsBelowHeader ? (group.Flow == Flow.Wrap ? 0 : Theme.GroupGap) : AIONavBar.Height + Theme.TinyGap - AIOAbstractLibrarySection.GapAbove;
        if (IsUnderTabs)
            top = AIONavBar.Height + Theme.Margin - (group.Flow == Flow.Wrap ? AIOAbstractLibrarySection.GapAbove : 0);
        group.Padding = new(Side, Side, top, IsLast ? AIOTabbar.RoomBelow + Theme.SectionGap : 0);
    }

    /// <summary>With large text lines are shorter, and so is each part of them.</summary>
    private sealed class PartOfLine(float width) : VantorComponent
    {
        protected override void OnCreate() => OnAccessibilityChangeEventHandler();

        protected override void OnAccessibilityChangeEventHandler() =>
            Owner.Get<LayoutElement>()!.PreferredWidth = SafeArea.IsLandscape ? MathF.Floor(width * (Width - Theme.GroupGap) / (Line - Theme.GroupGap)) : WholeLine;
    }
}
