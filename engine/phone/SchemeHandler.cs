using System.ComponentModel;
using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Which program the system opens the links of a scheme with.</summary>
public static class SchemeHandler
{
    /// <summary>Makes this program the one. It says so in a file of the user's, as the desktops expect it.</summary>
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

    /// <summary>The name of the program's file; empty when there is none.</summary>
    internal static async Task<string> Find(string scheme) => await Ask("query", "default", TypeOf(scheme)) ?? "";

    private static string TypeOf(string scheme) => $"x-scheme-handler/{scheme}";

    /// <summary>Both the file's own escapes and those of its command lines. What needs no quotes gets none: without a desktop, xdg-open takes them for a part of the name.</summary>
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
