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
if (ProgramDoor.Knock(folder, options.Link))
{
    Console.WriteLine("Corvelle runs already, and has come to the front.");
    return 0;
}

using var window = new WindowHost("Corvelle");
App.Start(options, static address => Console.WriteLine($"Energy, day and progress of each reader: {address}"));
string icon = Path.Join(AppContext.BaseDirectory, "resources", "window.png");
window.SetIcon(Texture.Load(icon));
ProgramDoor.Open(folder);
if (options.DataFolder == null)
    SchemeHandler.Register(DeepLinkingService.Scheme, ConfigSettings.Settings.appDisplayName, icon, options.Single ? ["--single"] : []);
AppScenes.Define();
Scenes.Load(Splash.Name);
return window.Run();
