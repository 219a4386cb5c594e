/*
 * Turns the command line into one of three runs: a benchmark, pictures written without a window,
 * or the browser of samples. The exit code is 0 after the help or a benchmark, 2 for refused
 * arguments and 1 if no window opens; otherwise the picture writer or the window supplies it.
 */
using Corvelle;
using Corvelle.Engine;
using Corvelle.Samples;

const string help = """
    ./sample                   opens the browser of samples
    ./sample NAME              opens one of them
    ./sample --pictures DIR    writes what each shows as PNG files into DIR, without a display; with a NAME only its own
    """;

if (args is ["--help"])
{
    Console.WriteLine(help);
    return 0;
}
if (args is ["--bench", var app])
{
    Bench.Run(app);
    return 0;
}
string? folder = null;
var names = new List<string>(args);
if (names.IndexOf("--pictures") is >= 0 and var at)
{
    // With "--pictures out Popup", at is 0, folder becomes "out" and the two are removed, which
    // leaves "Popup" as the name. A missing folder yields null and is refused before RemoveRange
    // could run past the end.
    folder = names.ElementAtOrDefault(at + 1);
    if (folder == null)
        return Refuse("--pictures needs a folder.");
    names.RemoveRange(at, 2);
}
if (names.Count > 1)
    return Refuse("Only one sample can be opened at a time.");
var chosen = Sample.All.Where(sample => names.Count == 0 || sample.Name.Equals(names[0], StringComparison.OrdinalIgnoreCase)).ToList();
if (chosen.Count == 0)
    return Refuse($"There is no sample \"{names[0]}\". There are: {string.Join(", ", Sample.All)}.");

if (folder != null)
    return Pictures.Write(chosen, folder);
using var window = WindowHost.Open("Corvelle: samples");
if (window == null)
    return 1;
App.Prepare(new Options { DataFolder = Path.Join(DataFolder.Instance.Root, "samples") });
Browser.Show(chosen[0].Name, isListOpen: names.Count == 0);
return window.Run();

static int Refuse(string why)
{
    Console.Error.WriteLine($"{why}\n\n{help}");
    return 2;
}
