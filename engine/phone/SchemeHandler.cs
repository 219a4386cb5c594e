using System.ComponentModel;
using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Registers and finds the program with which the system opens links of a scheme.</summary>
public static class SchemeHandler
{
    /// <summary>Registers this program, with a .desktop file in the user's folder, as Linux desktops expect it.</summary>
    /// <param name="arguments">What the program is started with before the link.</param>
    public static void Register(string scheme, string name, string icon, params string[] arguments)
    {
        string file = $"{scheme}.desktop";
        string path = Path.Join(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "applications", file);
        string entry = $"""
            [Desktop Entry]
            Type=Application
            Name={name}
            Exec={string.Join(' ', arguments.Prepend(Environment.ProcessPath!).Select(Quote))} %u
            Icon={icon}
            MimeType=x-scheme-handler/{scheme};
            NoDisplay=true

            """;
        Task.Run(async () =>
        {
            if ((!File.Exists(path) || await File.ReadAllTextAsync(path) != entry) && AtomicFile.Write(path, entry))
                await Ask("default", file, TypeOf(scheme));
        });
    }

    /// <summary>The name of the program's .desktop file; empty if there is none.</summary>
    internal static async Task<string> Find(string scheme) => await Ask("query", "default", TypeOf(scheme)) ?? "";

    private static string TypeOf(string scheme) => $"x-scheme-handler/{scheme}";

    /// <summary>Escapes an argument for a .desktop file. Quotes are only added if needed, because without a desktop xdg-open doesn't remove them.</summary>
    private static string Quote(string argument)
    {
        if (argument.All(static sign => char.IsLetterOrDigit(sign) || "/.-_".Contains(sign)))
            return argument;
        foreach (string sign in new[] { "\\", "\"", "`", "$" })
            argument = argument.Replace(sign, $@"\{sign}");
        return $"\"{argument.Replace("\\", @"\\").Replace("%", "%%")}\"";
    }

    private static async Task<string?> Ask(params string[] arguments)
    {
        try
        {
            using var answering = Process.Start(new ProcessStartInfo("xdg-mime", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            string answer = await answering.StandardOutput.ReadToEndAsync();
            await answering.WaitForExitAsync();
            return answer.Trim();
        }
        catch (Win32Exception)
        {
            return null;                         // without the tool the desktop finds the file by itself, or not at all
        }
    }
}
