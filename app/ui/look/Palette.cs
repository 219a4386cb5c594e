using Corvelle.Engine;

namespace Corvelle;

/// <summary>The colours that change from universe to universe.</summary>
/// <param name="Night">The ground of a page.</param>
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
    Color Night, Color Paper, Color Lift, Color Key, Color KeyUnderPointer, Color KeyPressed, Color Main, Color Accent, Color AccentDeep, Color OnAccent, Color Field, Color Evening)
{
    /// <summary>Words on plain buttons and on those in <see cref="Main"/>, where the ground isn't dark.</summary>
    public Color? Words { get; init; }

    public Color? OnMain { get; init; }
}
