using Corvelle.Engine;

namespace Corvelle;

/// <summary>The colours that change from universe to universe.</summary>
/// <param name="Background">The ground of a page.</param>
/// <param name="Paper">Cards, rows, fields.</param>
/// <param name="Lift">The row being read, the top of a panel.</param>
/// <param name="Key">A plain button.</param>
/// <param name="Main">The universe's own button.</param>
/// <param name="Accent">Lit things, icons, tags.</param>
/// <param name="AccentDeep">The foot of a lit button.</param>
/// <param name="OnAccent">Words on a lit button.</param>
/// <param name="Field">The ground of a field that nobody types into.</param>
/// <param name="Evening">Dims a picture that is only the ground for something else.</param>
internal sealed record Palette(
    Color Background, Color Paper, Color Lift, Color Key, Color KeyUnderPointer, Color KeyPressed, Color Main, Color Accent, Color AccentDeep, Color OnAccent, Color Field, Color Evening)
{
    /// <summary>Words on plain buttons and on those in <see cref="Main"/>, where the ground isn't dark.</summary>
    public Color? Words { get; init; }

    public Color? OnMain { get; init; }

    /// <summary>Rooms in the dark of one colour, lit by another.</summary>
    public static Palette From(Color main, Color accent)
    {
        // As dark as the others, however bright the colour is.
        float strength = 0.6f / Math.Max(0.2f, Math.Max(main.R, Math.Max(main.G, main.B)));
        Color Dark(float part) => new(main.R * strength * part, main.G * strength * part, main.B * strength * part);
        return new(
            Background: Dark(0.2f), Paper: Dark(0.33f), Lift: Dark(0.46f), Key: Dark(0.65f), KeyUnderPointer: Dark(0.85f), KeyPressed: Dark(0.52f), Main: Dark(1),
            Accent: accent, AccentDeep: Color.Lerp(accent, Color.Black, 0.22f), OnAccent: Color.Lerp(accent, Color.Black, 0.88f),
            Field: Dark(0.25f), Evening: Color.Lerp(Theme.SecondaryTextColor, Color.Black, 0.25f));
    }
}
