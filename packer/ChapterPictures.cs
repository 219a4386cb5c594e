namespace Corvelle.Packer;

/// <summary>The picture beside a chapter in the lists: one that was painted for it, else the background that it shows longest.</summary>
internal sealed class ChapterPictures(Stories stories, IReadOnlyList<Source> sources, string target)
{
    public void WriteTo(PackedFiles files)
    {
        foreach (var chapter in stories.Chapters)
        {
            string path = chapter.IsSideStory
                ? $"sidestories/{chapter.Book["book"]}"
                : $"universes/{chapter.Universe}/{chapter.Book["game"]}/chapter_{chapter.Book["number"]}_{chapter.Number}";
            bool isPainted = sources.Any(source => Path.ChangeExtension(source.Path, null) == $"menu/{path}");
            if (!isPainted && Longest(chapter) is { } background)
                files.BuildIn($"files/{path}.jpg", File.ReadAllBytes(FileOf(background)));
        }
    }

    private string FileOf(string background) => Path.Join(target, "resources", Source.SmallBackground(background));

    /// <summary>Black and won pictures don't count.</summary>
    private string? Longest(Chapter chapter)
    {
        var rows = new Dictionary<string, int>();
        string shown = "";
        foreach (var row in chapter.Rows)
        {
            // A blank keeps what is there.
            if (row["bg1img"] is { Length: > 0 } background)
                shown = background;
            rows[shown] = rows.GetValueOrDefault(shown) + 1;
        }
        return rows.Where(entry => File.Exists(FileOf(entry.Key))).OrderByDescending(entry => entry.Value).Select(entry => entry.Key).FirstOrDefault();
    }
}
