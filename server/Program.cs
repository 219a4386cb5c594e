/*
 * Reads the options, runs the server until Ctrl+C or until it ends by itself, and returns 0, 1 or
 * 2 as the exit code.
 */
using System.Net.Sockets;
using Corvelle.Server;

const string usage = "dotnet run --project server -- [--port N] [--data DIR] [--content out/content/network]";

// Declared outside the try block, so both writers are disposed after the server and still take the
// lines it logs while stopping.
using var lines = new ConsoleLines(Console.Out);
using var faults = new ConsoleLines(Console.Error);
var options = new ServerOptions { OnRequest = lines.Add, OnFault = faults.Add };
for (var at = 0; at < args.Length; at += 2)
{
    // A last option without a value gets "", which no branch accepts, so "--port" alone ends with
    // 2.
    var value = at + 1 < args.Length ? args[at + 1] : "";
    if (args[at] == "--port" && ushort.TryParse(value, out var port))
        options = options with { Port = port };
    else if (args[at] == "--data" && value != "")
        options = options with { DataFolder = Path.GetFullPath(value) };
    else if (args[at] == "--content" && value != "")
        options = options with { ContentFolder = Path.GetFullPath(value) };
    else
    {
        Console.Error.WriteLine($"Unknown or incomplete option \"{args[at]}\". Usage:\n{usage}");
        return 2;
    }
}

try
{
    using var server = GameServer.Start(options);
    lines.Add(server.Address);
    lines.Add($"Energy, day and progress of each reader: {server.Page}");
    var interrupted = new TaskCompletionSource();
    Console.CancelKeyPress += (_, press) =>
    {
        // Without this the runtime would end the process at once, and the server wouldn't be
        // disposed.
        press.Cancel = true;
        interrupted.TrySetResult();
    };
    return await Task.WhenAny(server.WaitAsync(), interrupted.Task) == interrupted.Task ? 0 : 1;
}
catch (SocketException taken)
{
    Console.Error.WriteLine($"Port {options.Port} can't be opened: {taken.Message}. Choose another one with --port.");
    return 1;
}
