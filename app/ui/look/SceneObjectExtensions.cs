using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal enum Edge { Left, Right, Top, Bottom }

/// <summary>Extension methods that place scene objects and add components. Each returns the object, so that a tree can be written as one expression.</summary>
internal static class SceneObjectExtensions
{
    /// <summary>Places an object by the distance of its upper left corner from that of its parent.</summary>
    public static SceneObject At(this SceneObject item, float x, float y, float width, float height)
    {
        item.Rect.Anchor = item.Rect.Pivot = new(0, 1);
        item.Rect.AnchoredPosition = new(x, -y);
        item.Rect.SizeDelta = new(width, height);
        return item;
    }

    /// <summary>Places a point of an object on the same point of its parent. Points are fractions of the size: (1, 1) is the upper right corner.</summary>
    public static SceneObject FromPoint(this SceneObject item, Vector2 point, Vector2? size = null, Vector2? offset = null) =>
        Tied(item, point, point, point, size, offset);

    /// <summary>Places an object inside its parent along one of the parent's edges, as long as that edge.</summary>
    /// <param name="size">Across the edge: the object's size. Along the edge: how much longer the object is than the edge.</param>
    public static SceneObject AtEdge(this SceneObject item, Edge edge, Vector2? size = null, Vector2? offset = null) => edge switch
    {
        Edge.Left => Tied(item, new(0), new(0, 1), new(0, 0.5f), size, offset),
        Edge.Right => Tied(item, new(1, 0), new(1), new(1, 0.5f), size, offset),
        Edge.Top => Tied(item, new(0, 1), new(1), new(0.5f, 1), size, offset),
        _ => Tied(item, new(0), new(1, 0), new(0.5f, 0), size, offset),
    };

    /// <summary>As large as its parent, less these distances.</summary>
    public static SceneObject Filling(this SceneObject item, float left = 0, float right = 0, float top = 0, float bottom = 0)
    {
        item.Rect.Fill(left, right, top, bottom);
        return item;
    }

    /// <summary>A fixed size in layout groups.</summary>
    public static SceneObject Sized(this SceneObject item, float? width = null, float? height = null)
    {
        var element = item.Get<LayoutElement>();
        if (element == null)
            item.Components.Add(element = new LayoutElement());
        if (width != null)
            (element.PreferredWidth, element.MinWidth, element.FlexibleWidth) = (width, width, 0);
        if (height != null)
            (element.PreferredHeight, element.MinHeight, element.FlexibleHeight) = (height, height, 0);
        return item;
    }

    /// <summary>Gives an object this width in layout groups, or less when there isn't enough room.</summary>
    public static SceneObject AtMost(this SceneObject item, float width)
    {
        item.Sized(width).Get<LayoutElement>()!.MinWidth = 0;
        return item;
    }

    /// <summary>Takes the width that its neighbours leave.</summary>
    public static SceneObject Growing(this SceneObject item)
    {
        item.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        return item;
    }

    /// <summary>Changes how a row or column arranges what it holds.</summary>
    public static SceneObject Arranged(
        this SceneObject group, Padding? padding = null, Vector2? alignment = null, ChildSize? widths = null, ChildSize? heights = null,
        Flow? flow = null, float? spacing = null, float? lineSpacing = null)
    {
        var own = group.Get<LayoutGroup>()!;
        own.Padding = padding ?? own.Padding;
        own.Alignment = alignment ?? own.Alignment;
        own.Widths = widths ?? own.Widths;
        own.Heights = heights ?? own.Heights;
        own.Flow = flow ?? own.Flow;
        own.Spacing = spacing ?? own.Spacing;
        own.LineSpacing = lineSpacing ?? own.LineSpacing;
        return group;
    }

    public static SceneObject With(this SceneObject item, params ReadOnlySpan<Component> parts)
    {
        foreach (var part in parts)
            item.Components.Add(part);
        return item;
    }

    private static SceneObject Tied(SceneObject item, Vector2 min, Vector2 max, Vector2 pivot, Vector2? size, Vector2? offset)
    {
        var rect = item.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (min, max, pivot);
        if (size is { } larger)
            rect.SizeDelta = larger;
        if (offset is { } place)
            rect.AnchoredPosition = place;
        return item;
    }
}
