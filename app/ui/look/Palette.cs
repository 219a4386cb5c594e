using Corvelle.Engine;

namespace Corvelle;

/// <summary>The colours that change from universe to universe.</summary>
/// <param name="Background">The background of a page.</param>
/// <param name="Paper">Cards, rows, fields.</param>
/// <param name="Lift">The row being read, the top of a panel.</param>
/// <param name="Key">A plain button.</param>
/// <param name="Main">A button in the universe's own colour.</param>
/// <param name="Accent">Primary buttons, icons, tags.</param>
/// <param name="AccentDeep">The lower end of a primary button's gradient.</param>
/// <param name="OnAccent">Words on a primary button.</param>
/// <param name="Field">The background of a text field that isn't selected.</param>
/// <param name="Evening">Dims a picture that is used as a background.</param>
internal sealed record Palette(
    Color Background, Color Paper, Color Lift, Color Key, Color KeyUnderPointer, Color KeyPressed,
    Color Main, Color Accent, Color AccentDeep, Color OnAccent, Color Field, Color Evening)
{
    /// <summary>Text on plain buttons, for pages with a bright background. Null: <see cref="Theme.Ink"/>.</summary>
    public Color? Words { get; init; }

    /// <summary>Text on buttons in <see cref="Main"/>. Null: <see cref="Theme.Ink"/>.</summary>
    public Color? OnMain { get; init; }

    /// <summary>Derives a palette from two colours: dark shades of the first, and the second for highlights.</summary>
    public static Palette From(Color main, Color accent)
    {
        // As dark as the others, however bright the colour is.
        float strength = 0.6f / Math.Max(0.2f, Math.Max(main.R, Math.Max(main.G, main.B)));
        Color Dark(float part) => new(main.R * strength * part, main.G * strength * part, main.B * strength * part);
        return new(
            Background: Dark(0.2f), Paper: Dark(0.33f), Lift: Dark(0.46f), Key: Dark(0.65f), KeyUnderPointer: Dark(0.85f), KeyPressed: Dark(0.52f),
            Main: Dark(1), Accent: accent, AccentDeep: Color.Lerp(accent, Color.Black, 0.22f), OnAccent: Color.Lerp(accent, Color.Black, 0.88f),
            Field: Dark(0.25f), Evening: Color.Lerp(Theme.SecondaryTextColor, Color.Black, 0.25f));
    }
}
