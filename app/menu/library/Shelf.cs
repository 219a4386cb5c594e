/*
 * Builds the object trees of library sections and stores their parts in the section's fields,
 * through which the section can reach them afterwards. Build makes the full version, with a header
 * above a horizontal strip and a vertical column. Covers makes a bare container and fills fewer
 * fields.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the objects of a list of stories: a title, a selector for the order, and covers in a strip or rows below each other.</summary>
internal static class Shelf
{
    public static SceneObject Build(string name, AIOAbstractLibrarySection section)
    {
        var filters = AIOFilters.Template();
        section._headerLabel = new Label
        {
            Style = Theme.SectionTitle with { MaxLines = 1, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) },
        };
        section._filters = filters.Get<AIOFilters>();
        section._templateItemHorizontal = new Template(AIOAllStoriesItem.Cover);
        section._templateItemVertical = new Template(AIOAllStoriesItem.Row);

        // The layout element is attached and stored in one step, so the section holds the very
        // instance that belongs to the row.
        var covers = Theme.Row("Covers", Theme.CardGap).With(section._horizontalLayoutElement = new LayoutElement());
        section._horizontalContent = covers;
        section._horizontalLayoutGroup = covers.Get<LayoutGroup>()!;
        var strip = AIOHorizontalScrollRect.Template("Strip", covers).With(new EdgeToEdge(section._horizontalLayoutGroup));
        section._scrollViewOpti = strip.Get<ScrollViewHorizontalOptiProcessScript>();
        section._horizontalObject = new SceneObject("Horizontal") { Children = { strip } };
        section._horizontalTransform = section._horizontalObject.Rect;
        // The vertical root is also its own content, while the horizontal content lies in a strip
        // inside its root. The column starts inactive, so at first only the strip is visible.
        section._verticalObject = section._verticalContent = Theme.Column("Vertical", Theme.CardGap);
        section._verticalObject.Active = false;

        var title = Theme.Text(section._headerLabel, "Title").Growing();
        // Without flexible width, the selector leaves the spare width to the growing title.
        filters.Components.Add(new LayoutElement { FlexibleWidth = 0 });
        var header = Theme.Row("Header", Theme.CardGap, title, filters).Sized(height: Theme.SmallHeight).Arranged(widths: ChildSize.Fit);
        return PageMargins.Section(name, section, null, header, section._horizontalObject, section._verticalObject);
    }

    /// <summary>Covers alone, for a <see cref="CoverStrip"/>.</summary>
    public static SceneObject Covers(string name, AIOAbstractLibrarySection section)
    {
        var filters = AIOFilters.Template();
        filters.Active = false;                  // the order can't be changed
        section._filters = filters.Get<AIOFilters>();
        section._templateItemHorizontal = new Template(AIOAllStoriesItem.Cover);
        section._deactivateObjectByDefaultOnHide = false;
        // The returned object is itself the content, with the inactive filters already among its
        // children. The title, scroll view and vertical fields are not set here.
        return section._horizontalContent = new SceneObject(name) { Components = { new Canvas(), section }, Children = { filters } }.Filling();
    }
}
