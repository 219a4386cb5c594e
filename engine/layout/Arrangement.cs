using System.Numerics;
using System.Runtime.InteropServices;

namespace Corvelle.Engine;

/// <summary>
/// Computes sizes and positions for the children of a group, in lines from top to bottom: a row is one line, a column has a
/// line for each child. Widths are computed before heights, because a text gets higher when it has to wrap.
/// </summary>
internal sealed class Arrangement(LayoutGroup group)
{
    private const float Tolerance = 0.1f;        // canvas sizes are rounded: a row that fits exactly must not wrap

    private readonly List<SceneObject> _children = [];
    private readonly List<Extent> _widths = [];
    private readonly List<Extent> _heights = [];
    private readonly List<Range> _lines = [];
    private readonly List<Extent> _lineHeights = [];

    /// <summary>The width of the widest line with padding, if each child has its preferred width.</summary>
    public float WidestLine { get; private set; }

    private float Sides => group.Padding.Left + group.Padding.Right;

    private float Ends => group.Padding.Top + group.Padding.Bottom;

    private float LineGap => group.LineSpacing ?? group.Spacing;

    /// <summary>The width at which no row has to wrap.</summary>
    public float PreferredWidth()
    {
        BreakIntoLines(float.PositiveInfinity);
        return WidestLine;
    }

    /// <summary>Computes the widths of all children for this width of the group, and returns the height that the group then needs.</summary>
    public float PreferredHeight(float width)
    {
        BreakIntoLines(width - Sides);
        _heights.Clear();
        _lineHeights.Clear();
        float height = Ends + Math.Max(0, _lines.Count - 1) * LineGap;
        foreach (var line in _lines)
        {
            var widths = CollectionsMarshal.AsSpan(_widths)[line];
            Share(widths, width - Sides - Gaps(widths.Length), group.Widths);
            var tallest = new Extent();
            for (int i = line.Start.Value; i < line.End.Value; i++)
            {
                var wanted = PreferredSizes.Height(_children[i], _widths[i].Size, group.Heights);
                _heights.Add(wanted);
                tallest.Min = Math.Max(tallest.Min, wanted.Min);
                tallest.Wanted = Math.Max(tallest.Wanted, wanted.Wanted);
                tallest.Flexible = Math.Max(tallest.Flexible, wanted.Flexible);
            }
            _lineHeights.Add(tallest);
            height += tallest.Wanted;
        }
        return height;
    }

    /// <summary>Positions the children, with the widths that <see cref="PreferredHeight"/> has computed.</summary>
    public void Place(Vector2 size)
    {
        var heights = CollectionsMarshal.AsSpan(_lineHeights);
        float room = size.Y - Ends - Math.Max(0, heights.Length - 1) * LineGap;
        Share(heights, room, group.Heights);
        float top = group.Padding.Top + Remaining(heights, room) * (1 - group.Alignment.Y);
        for (int i = 0; i < heights.Length; i++)
        {
            PlaceLine(_lines[i], size.X - Sides, top, heights[i].Size);
            top += heights[i].Size + LineGap;
        }
    }

    private void PlaceLine(Range line, float width, float top, float lineHeight)
    {
        var widths = CollectionsMarshal.AsSpan(_widths)[line];
        float left = group.Padding.Left + Remaining(widths, width - Gaps(widths.Length)) * group.Alignment.X;
        for (int i = line.Start.Value; i < line.End.Value; i++)
        {
            var wanted = _heights[i];
            float height = wanted.Wanted;
            if (group.Heights == ChildSize.Fit)
                height = wanted.Flexible > 0 ? Math.Max(wanted.Min, lineHeight) : Math.Min(height, lineHeight);
            float down = (lineHeight - height) * (1 - group.Alignment.Y);
            _children[i].Rect.Place(new(left, top + down), new(_widths[i].Size, height));
            left += _widths[i].Size + group.Spacing;
        }
    }

    private void BreakIntoLines(float width)
    {
        _children.Clear();
        _widths.Clear();
        _lines.Clear();
        WidestLine = 0;
        float used = 0;
        int first = 0;
        foreach (var child in group.Owner.Children)
        {
            if (!child.Active)
                continue;
            var wanted = PreferredSizes.Width(child, group.Widths);
            bool isFull = group.Flow == Flow.Column || (group.Flow == Flow.Wrap && used + wanted.Wanted > width + Tolerance);
            if (isFull && _children.Count > first)
            {
                _lines.Add(first.._children.Count);
                (first, used) = (_children.Count, 0);
            }
            _children.Add(child);
            _widths.Add(wanted);
            WidestLine = Math.Max(WidestLine, used + wanted.Wanted);
            used += wanted.Wanted + group.Spacing;
        }
        if (_children.Count > first)
            _lines.Add(first.._children.Count);
        WidestLine += Sides;
    }

    private float Gaps(int count) => Math.Max(0, count - 1) * group.Spacing;

    private static float Remaining(Span<Extent> parts, float room)
    {
        foreach (ref var part in parts)
            room -= part.Size;
        return room;
    }

    /// <summary>Gives each child its preferred size. With <see cref="ChildSize.Fit"/> the children then grow or shrink to fill the space.</summary>
    private static void Share(Span<Extent> parts, float room, ChildSize how)
    {
        float flexible = 0, spare = 0;
        foreach (ref var part in parts)
        {
            part.Size = part.Wanted;
            flexible += part.Flexible;
            spare += part.Wanted - part.Min;
        }
        if (how != ChildSize.Fit)
            return;
        float remaining = Remaining(parts, room);
        foreach (ref var part in parts)
        {
            if (remaining > 0 && flexible > 0)
                part.Size += remaining * part.Flexible / flexible;
            else if (remaining < 0 && spare > 0)
                part.Size -= Math.Min(-remaining, spare) * (part.Wanted - part.Min) / spare;
        }
    }
}

/// <summary>The limits of a child's width or height, and the size that it gets.</summary>
internal struct Extent
{
    public float Min, Wanted, Flexible, Size;

    public static Extent Fixed(float length) => new() { Min = length, Wanted = length };
}
