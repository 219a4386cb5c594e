/*
 * Builds an overlay from a picture of four corners, a small light and the word REC. Template puts
 * them under a Canvas that starts disabled, so nothing is seen until that is enabled. The corners
 * are drawn once by DrawCorners into a small sliced sprite, which is then stretched over the area
 * inside the margins.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The viewfinder of a film camera, shown over the stage in some scenes of a story: its corners, and a red light.</summary>
internal sealed class FGUI_CameraRecord : VantorUI, ISingleton<FGUI_CameraRecord>
{
    private const float Corner = 96, Line = 64;

    public static FGUI_CameraRecord? Instance => Services.Find<FGUI_CameraRecord>();

    public static SceneObject Template()
    {
        // The sprite is 2 * 96 + 4 = 196 wide and its borders take 97 on each side, which leaves 2
        // in the middle to stretch.
        var finder = new Picture
        {
            Sprite = Shapes.Sliced("finder", 2 * Corner + 4, 2 * Corner + 4, new(Corner + 1), DrawCorners),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            CatchesPointer = false,
        };
        return new SceneObject(nameof(FGUI_CameraRecord))
        {
            Components = { new FGUI_CameraRecord(), new Canvas { Enabled = false } },
            Children =
            {
                new SceneObject("Finder") { Components = { finder } }.Filling(160, 160, 160, 160),
                new SceneObject("Light") { Components = { Theme.Background(12, Theme.WarningColor) } }.At(216, 216, 24, 24),
                Theme.Text("REC", Theme.Note).At(256, 204, 160, 48),
            },
        }.Filling();
    }

    private static void DrawCorners(SKCanvas canvas, SKRect box)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 4, Color = Theme.Ink.WithAlpha(0.8f) };
        // Each entry is a corner point and the directions of its two arms. The inset of 2 is half
        // the stroke width, so the stroke is not cut off at the edge. An arm runs from 2 to 66,
        // within the border of 97, and so keeps its length.
        var corners = new[] { (2f, 2f, 1, 1), (box.Right - 2, 2f, -1, 1), (2f, box.Bottom - 2, 1, -1), (box.Right - 2, box.Bottom - 2, -1, -1) };
        foreach (var (x, y, right, down) in corners)
        {
            canvas.DrawLine(x, y, x + right * Line, y, paint);
            canvas.DrawLine(x, y, x, y + down * Line, paint);
        }
    }
}
