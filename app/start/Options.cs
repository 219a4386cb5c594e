namespace Corvelle;

/// <summary>The command line options of the program.</summary>
internal sealed record Options
{
    public const string Help = """
        Corvelle: stories that you play by reading.

          --single     the app with one game instead of the library
          --host URL   ask this game server instead of starting one
          --data DIR   keep everything that the program writes in DIR
          --help       print this and end
          ADDRESS      follow a link of the app, such as "corvellemain://goto?dest=univ;univ=farorbit"

        A second start on the same data shows the program that runs already, and hands it the link.
        The app's own server has a page that sets a reader's energy, diamonds, day and progress;
        its address is printed at the start. The server also runs alone: dotnet run --project server.
        Both sides of --host need the same key: the same --data, or the same CORVELLE_KEY.
        """;

    /// <summary>The single-story app instead of the library.</summary>
    public bool Single { get; init; }

    /// <summary>The game server's address. Null: the app starts a server of its own.</summary>
    public string? Host { get; init; }

    /// <summary>Null: the system's default place.</summary>
    public string? DataFolder { get; init; }

    /// <summary>A link into the app; empty without one.</summary>
    public string Link { get; init; } = "";

    public bool AsksForHelp { get; init; }

    /// <summary>Reads the arguments; throws <see cref="ArgumentException"/> with a sentence for the reader.</summary>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            options = arguments[i] switch
            {
                "--help" or "-h" => options with { AsksForHelp = true },
                "--single" => options with { Single = true },
                "--host" when i + 1 < arguments.Length => options with { Host = AddressOf(arguments[++i]) },
                "--host" => throw new ArgumentException("--host needs the address of a game server, such as http://127.0.0.1:8080/."),
                "--data" when i + 1 < arguments.Length => options with { DataFolder = arguments[++i] },
                "--data" => throw new ArgumentException("--data needs a folder."),
                var link when link.Contains("://", StringComparison.Ordinal) && !link.StartsWith('-') => options with { Link = link },
                var other => throw new ArgumentException($"There is no option \"{other}\"."),
            };
        }
        return options;
    }

    private static string AddressOf(string text) =>
        ServerAddress.Read(text) ?? throw new ArgumentException($"--host: \"{text}\" isn't an http address, such as http://127.0.0.1:8080/.");
}
