using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>The fonts of the system and of the app, opened when a text first asks for them, and the icons that stand between words.</summary>
public sealed class Fonts : IDisposable
{
    private const string SystemFolder = "/usr/share/fonts/truetype/roboto";

    private readonly List<(Font Font, string Path)> _files = [];
    private readonly Dictionary<Font, FontFace> _faces = [];
    private readonly Dictionary<string, Font?> _named = [];

    public Fonts() => AddFolder(SystemFolder);

    public static Fonts Instance => Services.Get<Fonts>();

    /// <summary>Fonts for characters that a text's own font doesn't have, in order of preference. To be set before the first text.</summary>
    public IReadOnlyList<Font> Fallbacks { get; set; } = [Font.Default];

    /// <summary>The icons for the sprite tags in texts.</summary>
    public IconSheet? Icons { get; set; }

    /// <summary>Shared by all texts, so that drawing a text creates no new paint.</summary>
    internal SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>Adds the fonts of a folder and those below it. They come before the ones that are known already.</summary>
    public void AddFolder(string folder)
    {
        if (!Directory.Exists(folder))
        {
            PlatformLog.Error(nameof(Fonts), $"No folder \"{folder}\". On Debian the package fonts-roboto-unhinted contains the fonts.");
            return;
        }
        var found = Directory.EnumerateFiles(folder, "*.?tf", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
        _files.InsertRange(0, found.Select(path => (Font.Named(Path.GetFileNameWithoutExtension(path)), path)));
        _faces.Clear();
        _named.Clear();
    }

    /// <summary>The font for a name such as "ROBOTO-LIGHT SDF"; null if its family is unknown.</summary>
    public Font? Find(ReadOnlySpan<char> name)
    {
        var named = _named.GetAlternateLookup<ReadOnlySpan<char>>();
        if (named.TryGetValue(name, out var known))
            return known;
        var font = Font.Named(name.ToString());
        Font? found = _files.Exists(file => file.Font.Family == font.Family) ? font : null;
        named[name] = found;
        return found;
    }

    /// <summary>
    /// The characters that neither the font nor its fallbacks can draw, each once, in the order of the text, without blanks and line breaks.
    /// Invisible ones count too, such as those that join several emoji into one.
    /// </summary>
    public IReadOnlyList<string> Missing(Font font, string text)
    {
        var missing = new List<string>();
        var face = Face(font);
        foreach (var rune in text.EnumerateRunes())
        {
            if (rune.Value is '\n' or '\r' or '\u200B'
                || Rune.GetUnicodeCategory(rune) is UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
                continue;
            bool isSeen = Rune.GetUnicodeCategory(rune) != UnicodeCategory.Format && (face.Draws(rune) || face.Fallbacks.Any(other => other.Draws(rune)));
            if (!isSeen && !missing.Contains(rune.ToString()))
                missing.Add(rune.ToString());
        }
        return missing;
    }

    public void Dispose()
    {
        foreach (var face in _faces.Values.Distinct())
            face.Dispose();
        Paint.Dispose();
        Icons?.Dispose();
    }

    internal FontFace Face(Font font)
    {
        if (_faces.TryGetValue(font, out var face))
            return face;
        face = Open(font);
        _faces[font] = face;
        return face;
    }

    private FontFace Open(Font font)
    {
        if (!_files.Exists(file => file.Font.Family == font.Family))
            PlatformLog.Error(nameof(Fonts), $"No font \"{font}\"; {Font.Default.Family} is used instead.");
        while (Nearest(font) is { } file)
        {
            if (_faces.TryGetValue(file.Font, out var open))
                return open;
            if (FontFace.Load(file.Path, this) is { } face)
                return _faces[file.Font] = face;
            PlatformLog.Error(nameof(Fonts), $"The font file \"{file.Path}\" is damaged; the next best font is used.");
            _files.Remove(file);
        }
        PlatformLog.Error(nameof(Fonts), "There is no font at all: texts stay invisible.");
        return new FontFace(SKTypeface.Empty, HarfBuzzSharp.Face.Empty, this);
    }

    private (Font Font, string Path)? Nearest(Font font)
    {
        var family = _files.Where(file => file.Font.Family == font.Family).ToList();
        if (family.Count == 0)
            family = _files.Where(file => file.Font.Family == Font.Default.Family).ToList();
        if (family.Count == 0)
            family = _files;
        return family.Count == 0 ? null : family.MinBy(file => Math.Abs(file.Font.Weight - font.Weight) + (file.Font.Italic == font.Italic ? 0 : 1000));
    }
}
