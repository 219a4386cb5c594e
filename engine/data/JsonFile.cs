namespace Corvelle.Engine;

/// <summary>A JSON object in a file. If the file is damaged, it is renamed to *.damaged, and the previous version is read instead.</summary>
/// <param name="secret">Keeps no previous version, so that deleted secrets don't stay on the disk.</param>
public sealed class JsonFile(string path, bool secret = false)
{
    private readonly string _spare = path + ".last";

    public Json Read()
    {
        foreach (string file in new[] { path, _spare })
        {
            try
            {
                if (!File.Exists(file))
                    continue;
                var json = Json.Parse(File.ReadAllText(file), file);
                if (json.Kind == JsonKind.Object)
                    return json;
                File.Move(file, file + ".damaged", overwrite: true);
                PlatformLog.Warning(nameof(JsonFile), $"{file} is damaged and was renamed to {file}.damaged. The previous version is used, if there is one.");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                PlatformLog.Error(nameof(JsonFile), $"{file} can't be read: {exception.Message}");
            }
        }
        return new();
    }

    public bool Write(Json json) => AtomicFile.Write(path, json.ToString(), secret ? null : _spare);
}
