using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle;

/// <summary>The game server that the app starts for itself when it is told no other one.</summary>
/// <param name="onStart">Gets the address of the page of each one that is started.</param>
internal sealed class OwnServer(string folder, Action<Uri>? onStart)
{
    /// <summary>Starts one, unless one runs. After one that met a fault at its start the next finds another port and reads everything anew.</summary>
    public void Wake()
    {
        if (Services.Find<GameServer>() is { IsRunning: true })
            return;
        var server = GameServer.Start(new ServerOptions
        {
            DataFolder = folder,
            ContentFolder = PackedContent.Folder is { } packed ? Path.Join(packed, "network") : null,
            OnFault = fault => PlatformLog.Error(nameof(GameServer), fault),
        });
        Services.Set(server);                    // it stops with the host
        App.UseServer(server.Address, folder);
        ConfigSettings.Settings.Host = null;
        onStart?.Invoke(server.Page);
    }

    /// <summary>What keeps a server from starting, for the reader; none when her folder can be written and nothing of it is missing.</summary>
    public string? FindObstacle() =>
        (PlayersFile.FindMissing(new ServerOptions { DataFolder = folder }.PlayersFolder) ?? (CanWrite() ? null : folder)) is { } place
            ? $"{i18n.Translate("ERROR_OCCURED_DEVICE")}\n{place}"
            : null;

    private bool CanWrite()
    {
        string probe = Path.Join(folder, $"{Guid.NewGuid():N}.probe");
        try
        {
            Directory.CreateDirectory(folder);
            using var file = new FileStream(probe, FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0, FileOptions.DeleteOnClose);
            file.Write(new byte[4096]);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Warning(nameof(OwnServer), exception.Message);
            return false;
        }
    }
}
