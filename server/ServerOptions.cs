namespace Corvelle.Server;

/// <summary>Settings of a game server. All are optional; nothing is logged unless OnRequest or OnFault is set.</summary>
public sealed record ServerOptions
{
    /// <summary>Port on this machine; 0 takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>Holds the signing key, and the server's own folder with its players.</summary>
    public string DataFolder { get; init; } = DefaultDataFolder;

    internal string PlayersFolder => Path.Combine(DataFolder, "server");

    public string StoriesFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "stories");

    /// <summary>Folder with the packed files of the content network. If null, the app uses only its built-in content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Id of a sample reader to create at the start, who is in the middle of several stories.</summary>
    public string? SampleReader { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Gets a line for each request. Called from any thread.</summary>
    public Action<string>? OnRequest { get; init; }

    /// <summary>Gets a line for each fault: a mistake in a story, a damaged file, a bug. Called from any thread.</summary>
    public Action<string>? OnFault { get; init; }

    public static string DefaultDataFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "corvelle");
}
