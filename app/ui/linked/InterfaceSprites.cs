/*
 * Builds the table of default interface sprites, one linker item for each UISprite value. All
 * sends the values through Make, which picks a helper that fixes size, shape and colours, and the
 * helpers end in either Sliced or Simple. Nothing is drawn at that point: each item carries a
 * function that runs when its sprite is first read and is then dropped. Colours are therefore read
 * at drawing time where they stand inside such a function, and at table time where they are passed
 * as arguments.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The default sprite for each <see cref="UISprite"/>. A universe can replace some of them by its own.</summary>
internal static class InterfaceSprites
{
    /// <summary>
    /// SmallButton has to stay equal to the 16 + 40 + 16 that SmallGround lays out, or the signs
    /// are no longer centred.
    /// </summary>
    private const float SmallButton = 72, Jewel = 64;

    private static readonly Palette _colors = Theme.Saltlight;

    /// <summary>
    /// Makes new items on each call, so a sprite replaced in one table doesn't show up in another.
    /// The array is filled at once, so a value that Make doesn't know throws here and not at first
    /// use.
    /// </summary>
    public static UISpriteLinkerItem[] All() => [.. Enum.GetValues<UISprite>().Select(Make)];

    /// <summary>
    /// A new UISprite value needs an arm here, since the last one throws and would make the whole
    /// table fail.
    /// </summary>
    private static UISpriteLinkerItem Make(UISprite id) => id switch
    {
        UISprite.Container or UISprite.AiO_Common_PopupContainer or UISprite.Aio_InGame_Toggle_Container =>
            Sliced(id, () => Shapes.Panel(_colors, Theme.PanelCorner)),
        UISprite.Button_On or UISprite.AiO_Common_Button => Ground(id, _colors.Key, Theme.CardCorner),
        UISprite.Button_Off => Ground(id, Theme.OffGround, Theme.CardCorner),
        UISprite.AiO_Common_Button_Empty => Ground(id, Color.Clear, Theme.CardCorner),
        UISprite.AiO_Common_Button_Main => Sliced(id, () => Shapes.Lit(_colors, Theme.CardCorner)),
        UISprite.Button_Close => IconButton(id, IconName.Close),
        UISprite.Button_MoreInfos => SignButton(id, "M24 8a3 3 0 1 1 0 6 3 3 0 0 1 0-6ZM21 19h6v21h-6Z"),
        UISprite.Button_Share => SignButton(id, "M24 5 35 17H27V31H21V17H13ZM8 27H14V37H34V27H40V43H8Z"),
        UISprite.Button_Facebook => SignButton(id, "M20 43V26H14V19H20V14C20 8 24 5 29 5H34V12H30C28 12 27 13 27 15V19H34L33 26H27V43Z"),
        UISprite.Button_Apple => SignButton(id, "M24 16C28 12 39 13 39 25 39 35 32 43 28 43 26 43 26 42 24 42 22 42 22 43 20 43 16 43 9 35 9 25 9 13 20 12 24 16ZM24 13C24 8 27 5 32 5 32 10 29 13 24 13Z"),
        UISprite.Gradient_Horizontal => Simple(id, 256, 4, static (canvas, box) =>
        {
            // Runs from the background colour at the left edge to the same colour with alpha 0 at
            // the right, so that only the opacity changes along the way and not the hue.
            using var shade = SKShader.CreateLinearGradient(
                default, new(box.Right, 0), [_colors.Background, _colors.Background.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shade };
            canvas.DrawRect(box, paint);
        }),
        UISprite.AiO_NavBar_Background => Ground(id, _colors.Background, 0),
        UISprite.AiO_NavBar_TabButton_On => Simple(id, 120, Theme.ButtonHeight, static (canvas, box) =>
        {
            // The bar is 6 high and lies on the lower edge; its corner radius of 3, half of that,
            // makes the ends round. The rest stays transparent.
            using var paint = new SKPaint { IsAntialias = true, Color = _colors.Accent };
            canvas.DrawRoundRect(0, box.Bottom - 6, box.Right, 6, 3, 3, paint);
        }),
        UISprite.AiO_NavBar_TabButton_Off => Ground(id, Color.Clear, 0),
        UISprite.AiO_Chapter_Progression_Locked => Sign(id, IconName.Locked),
        UISprite.AiO_Chapter_Progression_Unlocked => Sign(id, IconName.Open),
        UISprite.AiO_Chapter_Progression_In_Progress => Sign(id, IconName.Reading),
        UISprite.AiO_Chapter_Progression_Completed => Sign(id, IconName.Done),
        UISprite.AiO_Chapter_Progression_Completed_With_Collectibles => Sign(id, IconName.DoneWithAll),
        UISprite.AiO_Common_TextField => Ground(id, Theme.Saltlight.Field, Theme.FieldCorner),
        UISprite.AiO_Common_Toggle_On or UISprite.Aio_InGame_Toggle_On => Toggle(id, isOn: true),
        UISprite.AiO_Common_Toggle_Off or UISprite.Aio_InGame_Toggle_Off => Toggle(id, isOn: false),
        UISprite.AiO_Universe_Jewel_Choice => Diamond(id, _colors.Accent, edge: 0),
        UISprite.AiO_Universe_Jewel_Choice_Border => Diamond(id, Theme.Ink, edge: 4),
        UISprite.AiO_Universe_Jewel_Name => Ground(id, _colors.Accent, Theme.ChipCorner),
        UISprite.AiO_Player_Jewel_Name => Ground(id, Theme.Ink, Theme.ChipCorner),
        UISprite.AiO_Universe_Jewel_Name_border => Sliced(id, static () => Shapes.Edge(Theme.ChipCorner, 3, _colors.AccentDeep)),
        UISprite.AiO_Player_Jewel_Name_Border => Sliced(id, static () => Shapes.Edge(Theme.ChipCorner, 3, Theme.SecondaryTextColor)),
        _ => throw new ArgumentOutOfRangeException(nameof(id), id, "There is no default sprite for this name."),
    };

    /// <summary>
    /// Leaves the type at the item's default, SpriteShape.Sliced, which Simple has to override.
    /// </summary>
    private static UISpriteLinkerItem Sliced(UISprite id, Func<Sprite> draw) => new() { itemID = id, draw = draw, unitsPerPixel = Shapes.UnitsPerPixel };

    /// <summary>
    /// The colour is part of the sprite itself. With Color.Clear there is still an item and a
    /// sprite, so a lookup by name succeeds although nothing is visible.
    /// </summary>
    private static UISpriteLinkerItem Ground(UISprite id, Color color, float corner) => Sliced(id, () => Shapes.Round(corner, color));

    private static UISpriteLinkerItem Simple(UISprite id, float width, float height, Action<SKCanvas, SKRect> draw) => new()
    {
        itemID = id,
        type = SpriteShape.Simple,
        unitsPerPixel = Shapes.UnitsPerPixel,
        draw = () => Shapes.Drawing(id, width, height, draw),
    };

    /// <summary>A white icon, to be tinted by the picture that shows it.</summary>
    private static UISpriteLinkerItem Sign(UISprite id, IconName icon) =>
        Simple(id, 48, 48, (canvas, box) => Fonts.Instance.Icons?.Draw(canvas, (int)icon, box, Color.White));

    /// <summary>
    /// Looks up the icons when the sprite is drawn; if they are null then, the button keeps its
    /// ground without a sign.
    /// </summary>
    private static UISpriteLinkerItem IconButton(UISprite id, IconName icon) => SmallGround(id, canvas =>
        Fonts.Instance.Icons?.Draw(canvas, (int)icon, SKRect.Create(48, 48), Theme.Ink));

    /// <summary>
    /// The outline is SVG path data in the 48 × 48 coordinates that SmallGround scales, and it is
    /// parsed when the sprite is drawn.
    /// </summary>
    private static UISpriteLinkerItem SignButton(UISprite id, string outline) => SmallGround(id, canvas =>
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var paint = new SKPaint { IsAntialias = true, Color = Theme.Ink };
        canvas.DrawPath(path, paint);
    });

    /// <param name="draw">Draws a sign of 48 × 48.</param>
    private static UISpriteLinkerItem SmallGround(UISprite id, Action<SKCanvas> draw) => Simple(id, SmallButton, SmallButton, (canvas, box) =>
    {
        // Drawn before the canvas is moved and scaled, so that the ground fills the whole box.
        using (var paint = new SKPaint { IsAntialias = true, Color = _colors.Key })
            canvas.DrawRoundRect(box, Theme.FieldCorner, Theme.FieldCorner, paint);
        // Has to come before the scaling: 16 is measured in the button's units, and after it the
        // sign would move by only 16 × 40 / 48 ≈ 13.3. As it is, a 48 sign becomes 40 wide with 16
        // left on both sides of 72.
        canvas.Translate(16, 16);
        canvas.Scale(40f / 48);
        draw(canvas);
    });

    private static UISpriteLinkerItem Toggle(UISprite id, bool isOn) => Simple(id, ToggleFace.Width, ToggleFace.Height, (canvas, box) =>
    {
        // Half the height serves as the corner radius, which makes the ends of the track half
        // circles, and as the knob's distance from its end, which makes the knob concentric with
        // that half circle.
        float middle = box.Height / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = isOn ? _colors.Accent.WithAlpha(0.36f) : _colors.Key };
        canvas.DrawRoundRect(box, middle, middle, paint);
        // The same paint is used again for the knob, so its colour may change only after the track
        // is drawn.
        paint.Color = isOn ? _colors.Accent : Theme.SecondaryTextColor;
        canvas.DrawCircle(isOn ? box.Right - middle : middle, middle, 23, paint);
    });

    private static UISpriteLinkerItem Diamond(UISprite id, Color color, float edge) => Simple(id, Jewel, Jewel, (canvas, box) =>
    {
        // A square turned by 45° is as wide as its diagonal, side × √2. With edge 0 the side is 64
        // / √2 ≈ 45.3 and the tips touch the box; with edge 4 the diagonal is 60, which leaves 2,
        // half the stroke, at each end.
        float side = (box.Width - edge) / MathF.Sqrt(2), corner = (box.Width - side) / 2;
        // Edge 0 has to mean filled, because Skia draws a stroke of width 0 as a hairline.
        using var paint = new SKPaint { IsAntialias = true, Color = color, IsStroke = edge > 0, StrokeWidth = edge };
        canvas.RotateDegrees(45, box.MidX, box.MidY);
        canvas.DrawRect(corner, corner, side, side, paint);
    });
}
