using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows all of a picture in a place that is too wide for it: its outermost pixel columns are stretched to fill the sides.</summary>
internal sealed class KeepHeight(Picture picture) : Component
{
    private readonly Picture _left = new() { CatchesPointer = false }, _right = new() { CatchesPointer = false };
    private (Texture?, float, float, Color, bool) _arranged;

    protected override void OnFirstFrame()
    {
        Owner.Children.Add(new SceneObject("Left") { Components = { _left } });
        Owner.Children.Add(new SceneObject("Right") { Components = { _right } });
    }

    protected override void OnAfterFrame()
    {
        var place = Owner.Parent!.Rect;
        var now = (picture.Sprite?.Texture, place.Width, place.Height, picture.Color, picture.IsGrey);
        if (now == _arranged)
            return;
        _arranged = now;
        var texture = now.Texture;
        float beside = texture is { Height: > 0 } ? Math.Max(0, (place.Width - place.Height * texture.Width / texture.Height) / 2) : 0;
        Owner.Filling(left: beside, right: beside);
        foreach (var (side, edge, column) in new[] { (_left, Edge.Left, 0), (_right, Edge.Right, (texture?.Width ?? 1) - 1) })
        {
            side.Enabled = beside > 0;
            if (!side.Enabled)
                continue;
            // One unit over the picture, or a seam would show.
            side.Owner.AtEdge(edge, new(beside + 1, 0), new(edge == Edge.Left ? -beside : beside, 0));
            side.Sprite = new Sprite(texture!, new(column, 0, 1, texture!.Height));
            side.Color = picture.Color;
            side.IsGrey = picture.IsGrey;
        }
    }
}
