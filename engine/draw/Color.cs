/*
 * Holds a colour as four floats and converts it from and to hex text, and to SkiaSharp's colours.
 * Lerp and multiplication don't limit the components, so they may pass 1; the conversions to bytes
 * all go through Byte, which rounds and clamps.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A colour with alpha, each component from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#rrggbb" or "#rrggbbaa", with or without the "#"; throws on anything else.</summary>
    public static Color Hex(string text) =>
        TryHex(text, out var color) ? color : throw new ArgumentException($"\"{text}\" is no colour. Write it as #rrggbb or #rrggbbaa.");

    /// <summary>
    /// Doesn't throw on bad text: it returns false and leaves White in color.
    /// </summary>
    public static bool TryHex(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        if (text.StartsWith("#"))
            text = text[1..];
        // At most eight digits, so the value fits into 32 bits.
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
            return false;
        // Six digits get an opaque alpha at the end, 336699 becoming 336699FF, so that both
        // lengths are split alike below.
        if (text.Length == 6)
            bits = (bits << 8) | 0xFF;
        color = new((bits >> 24) / 255f, ((bits >> 16) & 0xFF) / 255f, ((bits >> 8) & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>As bright as before, without colour.</summary>
    public Color ToGrey()
    {
        // Pure red gives 0.21; white stays 1, because the three shares add up to 1.
        float luma = Vector4.Dot(new(R, G, B, 0), ColorMatrix.Luma);
        return new(luma, luma, luma, A);
    }

    public static Color Lerp(Color from, Color to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new(from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static implicit operator SKColorF(Color color) => new(color.R, color.G, color.B, color.A);

    public static implicit operator SKColor(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public override string ToString() => $"#{Byte(R):x2}{Byte(G):x2}{Byte(B):x2}{Byte(A):x2}";

    /// <summary>
    /// A component of 1.2 gives 306, which is clamped to 255 because the cast has no defined result
    /// beyond a byte.
    /// </summary>
    private static byte Byte(float part) => (byte)Math.Clamp(MathF.Round(part * 255), 0, 255);
}
