/*
 * Reads the options, claims the data folder for this process, opens the window, and runs the app
 * until the window ends. The claim comes before the window and App.Start, so a second start on the
 * same data ends early without either. The exit code is 2 for bad arguments, 1 without a claim or
 * window, and otherwise 0 or the result of Run.
 */
using Corvelle;
using Corvelle.Engine;

Options options;
try
{
    options = Options.Read(args);
}
catch (ArgumentException exception)
{
    Console.Error.WriteLine($"{exception.Message}\n\n{Options.Help}");
    return 2;
}
if (options.AsksForHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}

string folder = App.FolderOf(options);
using var claim = SingleInstance.Claim(folder, options.Link, out bool isHandedOver);
if (isHandedOver)
{
    Console.WriteLine("Corvelle is already running, and its window was brought to the front. To start a newer version, close it first.");
    return 0;
}
if (claim == null)
{
    Console.Error.WriteLine("Corvelle is already running with the same data, but doesn't respond. End that process, and start again.");
    return 1;
}

using var window = WindowHost.Open("Corvelle");
if (window == null)
    return 1;
App.Start(options, static address => Console.WriteLine($"Energy, day and progress of each reader: {address}"));
SingleInstance.Open(folder);
AppScenes.Define();
Scenes.Load(Splash.Name);
VantorRoutineHost.Start(Introduce(window, options));
return window.Run();

// Sets the icon of the window, and registers the program for its links.
static async Coroutine Introduce(WindowHost window, Options options)
{
    await Wait.EndOfFrame;                       // the icon and the links can wait until the first picture is shown
    string icon = Path.Join(AppContext.BaseDirectory, "resources", "window.png");
    window.SetIcon(Texture.Load(icon));
    // Skipped with --data, because the arguments registered for links can carry --single but no
    // folder.
    if (options.DataFolder == null)
        SchemeHandler.Register(DeepLinkingService.Scheme, ConfigSettings.Settings.appDisplayName, icon, options.Single ? ["--single"] : []);
}
