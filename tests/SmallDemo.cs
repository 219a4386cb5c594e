/*
 * Writes the sources of a tiny demo below the given folder and packs them with DemoPacker, so that
 * tests can look into the result. Write puts the files in place and calls Pack; afterwards a test
 * can change sources with Put or Remove, call Pack again, and open packed files with Find or Read.
 * Sources are in demo and results in packed, side by side.
 */
using Corvelle.Engine;
using Corvelle.Packer;
using SkiaSharp;

namespace Corvelle.Tests;

/// <summary>A picture, a figure, a sound and a chapter, packed like the real demo.</summary>
internal sealed class SmallDemo(string folder)
{
    /// <summary>
    /// Only the calm mouth is visible as drawn, while the chapter asks for anna_sad, whose mouth is
    /// hidden here.
    /// </summary>
    private const string Anna = """
        <svg xmlns="http://www.w3.org/2000/svg" width="60px" height="600.0">
          <g id="nothing"></g>
          <g id="body"><path d="M10,40h40v512h-40z"/></g>
          <g id="face" transform="translate(20 10)">
            <g id="mouth-calm"><path d="M0,0h10v4h-10z" fill="red"/></g>
            <g id="mouth-sad" display="none"><path d="M0,0h8v6h-8z" fill="blue"/></g>
          </g>
        </svg>
        """;

    private readonly string _demo = Path.Join(folder, "demo");

    public string Target { get; } = Path.Join(folder, "packed");

    public string Network => Path.Join(Target, "network");

    public SmallDemo Write()
    {
        using (var rock = new SKBitmap(new SKImageInfo(16, 8)))
        {
            rock.Erase(SKColors.Orange);
            // With one blue pixel in the bottom left corner, a picture that gets flipped can be
            // told from a right one.
            rock.SetPixel(0, 7, SKColors.Blue);
            Put("saltlight/backgrounds/rock.png", rock.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        }
        Put("saltlight/figures/anna.svg", Anna);
        Put("saltlight/figures/gull_sad.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0,0h9v9z"/></svg>""");
        Put("saltlight/sounds/tone.ogg", File.ReadAllBytes(Path.Join(AppContext.BaseDirectory, "sounds", "tone.ogg")));
        Put("stories/saltlight.md", "The game is `lantern`.");
        Put("stories/books.tsv", "book\tgame\tkind\tnumber\tstory\tchapters\n101\tlantern\tseason\t1\tlantern_1\t2\n");
        // "gone" names a sound that has no file here, so the chapter also asks for something that
        // can't be packed.
        Put("stories/lantern_1_1.tsv", "bg1img\tpnj1img\tpnj2img\tsound1\tsound2\timagegain\n\t\t\ttone\t\t\nrock\tanna_sad\t\t\t\t\nrock\t\t\t-\tgone\t\n");
        return Pack();
    }

    public SmallDemo Pack()
    {
        new DemoPacker(_demo, Target).Pack();
        return this;
    }

    public void Put(string path, string text) => Put(path, System.Text.Encoding.UTF8.GetBytes(text));

    public void Put(string path, byte[] content)
    {
        string file = Path.Join(_demo, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    public void Remove(string path) => File.Delete(Path.Join(_demo, path));

    /// <summary>The one packed file whose path in the target folder begins with this text.</summary>
    public string Find(string start) =>
        Directory.GetFiles(Target, "*", SearchOption.AllDirectories)
            .Single(file => Path.GetRelativePath(Target, file).StartsWith(start, StringComparison.Ordinal));

    /// <summary>
    /// Find throws unless exactly one path fits, so the start must be unique.
    /// </summary>
    public Json Read(string start) => Json.Parse(File.ReadAllText(Find(start)), start);
}
