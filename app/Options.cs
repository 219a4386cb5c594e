namespace Corvelle;

/// <summary>What can be asked for on the command line.</summary>
internal sealed record Options
{
    public const string Help = """
        Corvelle: stories that you play by reading.

          --data DIR   keep everything that the program writes in DIR
          --help       print this and end
        """;

    /// <summary>None: the system's usual place.</summary>
    public string? DataFolder { get; private init; }

    public bool AsksForHelp { get; private init; }

    /// <summary>Reads the arguments; throws <see cref="ArgumentException"/> with a sentence for the reader.</summary>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            options = arguments[i] switch
            {
                "--help" or "-h" => options with { AsksForHelp = true },
                "--data" when i + 1 < arguments.Length => options with { DataFolder = arguments[++i] },
                "--data" => throw new ArgumentException("--data needs a folder."),
                var other => throw new ArgumentException($"There is no option \"{other}\"."),
            };
        }
        return options;
    }
}
