/*
 * Starts one routine for each name in the list. Each routine loads the sheet of a figure, cuts
 * every layer's area out of its texture and writes it as a PNG into a folder with the figure's
 * name.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Writes the layers of figures as pictures, each in a file of its own.</summary>
internal sealed class ExtractSpriteSheetTest : SingleTest
{
    /// <summary>Such as "saltlight/mara".</summary>
    internal List<string> _spritesheetNames = [];

    public override void LaunchTest()
    {
        foreach (string name in _spritesheetNames)
            StartRoutine(Extract(name));
    }

    public static string ReplaceName(string name) => name;

    private async Coroutine Extract(string name)
    {
        if (name == "")
        {
            Log($"Spritesheet name error : {name}");
            return;
        }
        if (await CharacterContentManager.GetSheet($"CH/{name}") is not { } sprites)
        {
            Log($"Spritesheet not found : {name}");
            return;
        }
        foreach (var (layer, sprite) in sprites)
        {
            // The casts below drop fractions, so a left edge of 10.7 becomes pixel 10.
            var area = sprite.Area;
            if (ExtensionMethods.CropTexture(sprite.Texture, (int)area.X, (int)area.Y, (int)area.Width, (int)area.Height) is not { } copy)
                continue;
            string file = DataFolder.Instance.PathOf($"Extracted_Sprites/{name}/{ReplaceName(Path.GetFileName(layer))}.png");
            if (AtomicFile.Write(file, copy.ToPng()))
                Log($"file saved at : {file}");
        }
        // Counts the layers of the sheet, including those that couldn't be cropped or written.
        Log($"finished : {sprites.Count}");
    }
}
