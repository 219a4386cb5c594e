namespace Corvelle.Server;

/// <summary>Serves the pictures, sounds and texts that the packer has written. A file never changes, because its name contains its hash.</summary>
internal sealed class ContentNetwork(string? folder, Action<string>? onRequest)
{
    public static readonly PathString Path = "/0145/cdn";

    /// <summary>The extension of files that the packer has compressed.</summary>
    private const string Compressed = ".gz";

    /// <summary>Hash of the newest list of all files, by which the app notices new content; null if there is no content.</summary>
    public string? Version
    {
        get
        {
            var lists = System.IO.Path.Join(folder, "config");
            if (folder is null || !Directory.Exists(lists))
                return null;
            var newest = new DirectoryInfo(lists).GetFiles("*.online-contents-*.json").MaxBy(file => file.LastWriteTimeUtc);
            return newest is null ? null : System.IO.Path.GetFileNameWithoutExtension(newest.Name).Split('-')[^1];
        }
    }

    public Task AnswerAsync(HttpContext context, PathString name)
    {
        var file = Find(name.Value!) ?? Find(name.Value! + Compressed);
        onRequest?.Invoke($"{name.ToUriComponent()} {(file is null ? "not found" : $"{file.Length / 1024} KB")}");
        if (file is not null)
        {
            if (file.Extension == Compressed)
                context.Response.Headers.ContentEncoding = "gzip";
            context.Response.ContentLength = file.Length;
            return context.Response.SendFileAsync(file.FullName);
        }
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }

    private FileInfo? Find(string name)
    {
        if (folder is null || name.Contains("..") || name.Contains('\0'))
            return null;
        var file = new FileInfo(System.IO.Path.Join(folder, name));
        return file.Exists ? file : null;
    }
}
