using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle;

/// <summary>The game server that the app starts for itself if no other one is given.</summary>
/// <param name="onStart">Receives the address of the web page of each server that is started.</param>
internal sealed class OwnServer(string folder, Action<Uri>? onStart)
{
    /// <summary>Starts a server unless one is running. If the previous one has failed, the new one uses another port and reads all data again.</summary>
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

    /// <summary>A message for the reader about what keeps the server from starting; null if the data folder is complete and can be written to.</summary>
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
