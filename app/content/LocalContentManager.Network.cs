using System.Text;

namespace Corvelle;

internal static partial class LocalContentManager
{
    private const string Escaped = "@&;:<=>?\"'/\\!#%+$,{}|^[]`";

    /// <summary>How a path is named on the content network: lower case, and nothing in it that an address would have to escape.</summary>
    public static string ConvertPathToCDN(string path)
    {
        var name = new StringBuilder();
        foreach (byte letter in Encoding.UTF8.GetBytes(path.ToLowerInvariant()))
        {
            name.Append((char)letter switch
            {
                '/' or '\\' => "/",
                ' ' or '(' or ')' => "_",
                < ' ' or > '~' => $"_{letter:x2}",
                var sign when Escaped.Contains(sign) => $"_{letter:x2}",
                var plain => plain.ToString(),
            });
        }
        return name.ToString();
    }

    /// <summary>Converts the path of one version of a file: the hash is inserted before the extension.</summary>
    public static string ConvertPathToCDN(string path, string hash)
    {
        string extension = Path.GetExtension(path);
        return ConvertPathToCDN(extension == "" ? $"{path}-{hash}" : path.Replace(extension, $"-{hash}{extension}"));
    }
}
