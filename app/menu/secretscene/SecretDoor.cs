/*
 * Paints an arched door, either open and full of light or shut with a strip of light below. Open
 * and Shut hand a flag to Make, which paints from back to front: wall, glow, frame, then the
 * opening or the leaf. Arch gives the outline for both frame and door.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>An arched door in the night: light falls through it, or only under it.</summary>
internal static class SecretDoor
{
    private const float Width = 1040, Height = 340;

    public static Sprite Open => Make(isOpen: true);

    public static Sprite Shut => Make(isOpen: false);

    private static Sprite Make(bool isOpen) => Shapes.Drawing(("secret door", isOpen), Width, Height, (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Shapes.Down(box, (0, Look.DoorWall.Top), (1, Look.DoorWall.Foot)) };
        canvas.DrawRect(box, paint);
        var middle = new SKPoint(box.MidX, 250);
        // Clamp keeps alpha 0 beyond the radius, so the wall stays visible around the glow.
        paint.Shader = SKShader.CreateRadialGradient(middle, isOpen ? 460 : 190, [Look.Saltlight.Accent.WithAlpha(isOpen ? 0.75f : 0.35f), Look.Saltlight.Accent.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.DrawRect(box, paint);
        using var arch = Arch(box.MidX, 62, 96);
        using var frame = Arch(box.MidX, 44, 118);
        // A shader wins over the paint's colour, so it has to go before a plain colour can show.
        paint.Shader = null;
        paint.Color = Look.DoorFrame;
        canvas.DrawPath(frame, paint);
        paint.Shader = isOpen
            ? Shapes.Down(box with { Top = 60 }, (0, Look.DoorLight.Top), (0.55f, Look.DoorLight.Middle), (1, Look.DoorLight.Foot))
            : Shapes.Down(box with { Top = 60 }, (0, Look.DoorLeaf.Top), (1, Look.DoorLeaf.Foot));
        canvas.DrawPath(arch, paint);
        if (isOpen)
            return;
        paint.Shader = null;
        paint.Color = Look.DoorLight.Foot;
        canvas.DrawRect(SKRect.Create(box.MidX - 92, Height - 7, 184, 7), paint);
        canvas.DrawCircle(box.MidX + 62, 214, 8, paint);
    });

    private static SKPath Arch(float middle, float top, float half)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(middle - half, Height);
        path.LineTo(middle - half, top + half);
        // Half a circle from the left side over the top to the right. It takes up the height of
        // one radius, so the sides end at top + half: 62 + 96 = 158 for the door.
        path.ArcTo(SKRect.Create(middle - half, top, 2 * half, 2 * half), 180, 180, false);
        path.LineTo(middle + half, Height);
        path.Close();
        return path.Detach();
    }
}
