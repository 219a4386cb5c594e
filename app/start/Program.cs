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

using var window = new WindowHost("Corvelle");
App.Start(options, static address => Console.WriteLine($"Energy, day and progress of each reader: {address}"));
window.SetIcon(Texture.Load(Path.Join(AppContext.BaseDirectory, "resources", "window.png")));
AppScenes.Define();
Scenes.Load(Splash.Name);
return window.Run();
