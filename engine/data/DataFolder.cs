namespace Corvelle.Engine;

/// <summary>The folder in which the program keeps all that it writes. The host may set another one.</summary>
public sealed class DataFolder(string root)
{
    public DataFolder()
        : this(Path.Join(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "corvelle"))
    {
    }

    public static DataFolder Instance => Services.Get<DataFolder>();

    public string Root { get; } = Path.GetFullPath(root);

    /// <summary>The path of a file in this folder. The name may come from outside: parts such as ".." are removed, so that it can't leave the folder.</summary>
    public string PathOf(string name) =>
        Path.Join([Root, .. name.Replace('\0', '_').Split('/', '\\').Where(part => part is not ("" or "." or ".."))]);

    /// <summary>Restricts existing files to the current user, because older builds left them readable for others.</summary>
    public void KeepPrivate()
    {
        if (OperatingSystem.IsWindows() || !Directory.Exists(Root))
            return;
        foreach (string file in Directory.GetFiles(Root))
        {
            try
            {
                File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                PlatformLog.Warning(nameof(DataFolder), $"Others may read {file}: {exception.Message}");
            }
        }
    }
}
