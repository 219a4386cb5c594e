using System.Text;

namespace Corvelle;

/// <summary>How content is named on the content network.</summary>
internal static class NetworkName
{
    private const string Escaped = "@&;:<=>?\"'/\\!#%+$,{}|^[]`";

    /// <summary>Lower case, and nothing in it that an address would have to escape.</summary>
    public static string Of(string path)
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

    /// <summary>Where one version of a file lies: its hash stands before the extension.</summary>
    public static string Of(string path, string hash)
    {
        string extension = Path.GetExtension(path);
        return Of(extension == "" ? $"{path}-{hash}" : path.Replace(extension, $"-{hash}{extension}"));
    }
}
