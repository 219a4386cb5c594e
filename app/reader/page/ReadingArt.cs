using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Draws the panel behind the text of a story. The sprites have a margin for the panel's shadow.</summary>
internal static class ReadingArt
{
    /// <summary>The shadow's margin on the left, right and upper side.</summary>
    public const float Margin = 30;

    /// <summary>Offset from the frame's lower edge to the sprite's. Sprites for spoken lines extend below the frame.</summary>
    public const float ToldInset = 20, SaidInset = -150;

    /// <summary>Distance from the frame's lower edge to that of the panel.</summary>
    public const float Foot = ToldInset + Margin;

    private const float Height = 256;

    /// <param name="isPage">In a portrait window the panel fills the lower part of the screen, and has no rounded corners.</param>
    public static Sprite Paper(Palette palette, bool isSaid, bool isPage) => Make(("paper", palette, isSaid, isPage), isSaid, isPage, (canvas, box, corner) =>
    {
        using (var shadow = new SKPaint { Color = Color.Black.WithAlpha(0.5f), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Margin / 2) })
            canvas.DrawRoundRect(box, corner, corner, shadow);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = isPage
            ? Shapes.Down(box, (0, palette.Lift), (1, palette.Background))
            : Shapes.Down(box, (0, palette.Lift.WithAlpha(0.95f)), (1, palette.Paper.WithAlpha(0.95f)));
        canvas.DrawRoundRect(box, corner, corner, paint);
        DrawEdge(canvas, box, corner, Theme.Ink.WithAlpha(isPage ? 0.3f : 0.16f));
    });

    /// <summary>The light panel of secret scenes.</summary>
    public static Sprite SecretPaper(bool isSaid, bool isPage) => Make(("secret paper", isSaid, isPage), isSaid, isPage, (canvas, box, corner) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Shapes.Down(box, (0, Theme.SecretPaperTop), (1, Theme.SecretPaperFoot)) };
        canvas.DrawRoundRect(box, corner, corner, paint);
        using var edge = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 2, Color = Color.White.WithAlpha(0.9f) };
        canvas.DrawRoundRect(SKRect.Inflate(box, -1, -1), corner - 1, corner - 1, edge);
    });

    /// <summary>The background of an answer.</summary>
    public static Sprite Answer(Palette palette) =>
        Shapes.Sliced(("answer", palette), 2 * Theme.CardCorner + 4, 152, new(Theme.CardCorner + 1), (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Shapes.Down(box, (0, Color.Lerp(palette.Lift, palette.Key, 0.7f)), (1, palette.Paper)) };
        canvas.DrawRoundRect(box, Theme.CardCorner, Theme.CardCorner, paint);
        DrawEdge(canvas, box, Theme.CardCorner, Theme.Ink.WithAlpha(0.16f));
    });

    public static Sprite SecretAnswer() => Shapes.Sliced("secret answer", 2 * Theme.CardCorner + 4, 152, new(Theme.CardCorner + 1), static (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Shapes.Down(box, (0, Theme.SecretPaperTop), (1, Theme.SecretPaperFoot)) };
        canvas.DrawRoundRect(box, Theme.CardCorner, Theme.CardCorner, paint);
    });

    /// <summary>A full page in the colours of secret scenes.</summary>
    public static Sprite SecretSheet() => Shapes.Sliced("secret sheet", 2 * Theme.PanelCorner + 4, 480, new(Theme.PanelCorner + 1), static (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Shapes.Down(box, (0, Theme.SecretPaperTop), (1, Theme.SecretPaperFoot)) };
        canvas.DrawRoundRect(box, Theme.PanelCorner, Theme.PanelCorner, paint);
    });

    /// <summary>Fills an answer of a secret scene while it is pressed.</summary>
    public static Sprite SecretLight() =>
        Shapes.Drawing("secret light", 64, 16, static (canvas, box) => canvas.DrawRect(box, new SKPaint { Color = Theme.SecretInk.WithAlpha(0.18f) }));

    public static Color InkOnCard(bool isHeroine, ScreenType screen) => (isHeroine, screen) switch
    {
        (true, ScreenType.SecretScene) => Theme.SecretInk,
        (false, ScreenType.SecretScene) => Theme.SecretPaperTop,
        _ => Theme.Palette.OnAccent,
    };

    private static Sprite Make(object key, bool isSaid, bool isPage, Action<SKCanvas, SKRect, float> draw)
    {
        float foot = isSaid ? Foot - SaidInset : Margin, corner = isPage ? 0 : Theme.PanelCorner;
        float width = 2 * (Margin + Theme.PanelCorner) + 4, border = Margin + Theme.PanelCorner + 1;
        return Shapes.Sliced(key, width, Margin + Height + foot, new Borders(border, foot + Theme.PanelCorner + 1, border, border), (canvas, all) =>
        {
            var box = new SKRect(isPage ? 0 : Margin, Margin, isPage ? width : width - Margin, Margin + Height);
            draw(canvas, box, corner);
        });
    }

    /// <summary>A thin bright line along the upper edge.</summary>
    private static void DrawEdge(SKCanvas canvas, SKRect box, float corner, Color color)
    {
        using var edge = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 2 };
        edge.Shader = Shapes.Down(box with { Bottom = box.Top + Math.Max(corner, 4) }, (0, color), (1, color.WithAlpha(0)));
        canvas.DrawRoundRect(SKRect.Inflate(box, -1, -1), Math.Max(0, corner - 1), Math.Max(0, corner - 1), edge);
    }
}
