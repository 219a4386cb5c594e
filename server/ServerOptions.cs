namespace Corvelle.Server;

/// <summary>What a game server is started with. The defaults suit the app; nothing is printed unless asked for.</summary>
public sealed record ServerOptions
{
    /// <summary>Port on this machine; 0 takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>Holds the signing key, and the server's own folder with its players.</summary>
    public string DataFolder { get; init; } = DefaultDataFolder;

    internal string PlayersFolder => Path.Combine(DataFolder, "server");

    public string StoriesFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "stories");

    /// <summary>The packed files of the content network. None: the app has only what is built in.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The id of a reader who is there from the start, in the middle of several stories: for samples and pictures.</summary>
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
