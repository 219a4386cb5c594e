using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps what its layout group holds away from the edges of the window: less in a tall one, where the tabs stand below.</summary>
internal sealed class PageMargins : VantorComponent
{
    /// <summary>The group has only sides, as a section does.</summary>
    public bool IsSection { get; init; }

    public static float Side => SafeArea.IsLandscape ? Look.Margin : Look.MarginTall;

    /// <summary>For the sections of a page. Each keeps its own distance from the sides, as rows run out of the window.</summary>
    public static SceneObject Column(string name, params SceneObject[] sections)
    {
        var column = Look.Column(name, Look.Sections, sections);
        column.Components.Add(new PageMargins());
        return column;
    }

    protected override void OnCreate()
    {
        RegisterOnAccessibilityChangeEvent();
        Arrange();
    }

    protected override void OnDestroy() => UnregisterOnAccessibilityChangeEvent();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange()
    {
        var group = Owner.Get<LayoutGroup>()!;
        group.Padding = IsSection ? group.Padding with { Left = Side, Right = Side } : new(0, 0, AIONavBar.Height + Look.Hair, AIOTabbar.RoomBelow + Look.Sections);
    }
}
