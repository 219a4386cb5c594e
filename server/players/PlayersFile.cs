using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>
/// The SQLite file with the players. Each start makes a backup of it in the background.
/// A damaged file is renamed, and replaced by a new one with all rows that can still be read from it and from the backup.
/// </summary>
internal sealed class PlayersFile : IDisposable
{
    private const string Name = "players.db";

    private static readonly string[] _setup =
    [
        "PRAGMA busy_timeout = 5000",
        "PRAGMA journal_mode = WAL",
        "PRAGMA synchronous = NORMAL",
        "CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, state TEXT NOT NULL, seen INTEGER NOT NULL)",
        "CREATE TABLE IF NOT EXISTS transactions (id TEXT PRIMARY KEY)",
        // Maps an account, or the device on which a save was last read, to this save.
        "CREATE TABLE IF NOT EXISTS owners (owner TEXT PRIMARY KEY, player TEXT NOT NULL)",
        // Ids of deleted saves, which other devices may still send.
        "CREATE TABLE IF NOT EXISTS deleted_players (id TEXT PRIMARY KEY)",
        // An earlier version deleted saves without an entry here: only their owners are left.
        "INSERT OR IGNORE INTO deleted_players SELECT player FROM owners WHERE player NOT IN (SELECT id FROM players)",
        "CREATE TABLE IF NOT EXISTS events (name TEXT PRIMARY KEY, ends INTEGER NOT NULL)",
        // After the process was killed, the latest changes are only in the -wal file. Moves them into the main file, so that a copy of this file is complete.
        "PRAGMA wal_checkpoint(PASSIVE)",
    ];

    /// <summary>Error codes for a file that another process has locked, on Linux, macOS and Windows.</summary>
    private static readonly int[] _locked = [11, 35, unchecked((int)0x80070020)];

    private static readonly TimeSpan _lockTimeout = TimeSpan.FromSeconds(10);

    private readonly string _path;
    private readonly Task _copying;

    public PlayersFile(string folder, Action<string>? onFault)
    {
        Directory.CreateDirectory(folder);
        if (FindMissing(folder) is { } missing)
            throw new FileNotFoundException($"{Name} in {folder} is a link to {missing}, which doesn't exist. Is its drive connected?");
        _path = FollowLink(folder)?.FullName ?? Path.Combine(folder, Name);
        using (WaitForTurn())
        {
            if (FindDamage() is { } damage)
            {
                Renew();
                onFault?.Invoke($"{_path} was damaged. A new file was made from what could still be read. {damage}");
            }
            Connection = Open(_path);
        }
        _copying = Task.Run(() => Copy(onFault));
    }

    public SqliteConnection Connection { get; }

    /// <summary>Path of the backup, which was made at the last start.</summary>
    private string LastCopy => $"{_path}.last";

    private bool IsEmpty => new FileInfo(_path) is not { Exists: true, Length: > 0 };

    /// <summary>
    /// If the players' file is a link whose target is missing, for example on a removed drive, returns the target; otherwise null.
    /// The server must not start then, because all readers would have to begin anew.
    /// </summary>
    public static string? FindMissing(string folder) => FollowLink(folder) is { Exists: false } place ? place.FullName : null;

    public void Dispose()
    {
        _copying.Wait();
        Connection.Dispose();
    }

    private static FileSystemInfo? FollowLink(string folder) =>
        new FileInfo(Path.Combine(folder, Name)) is { LinkTarget: not null } link ? link.ResolveLinkTarget(returnFinalTarget: true) : null;

    private static SqliteConnection Open(string path)
    {
        var connection = Connect(path);
        try
        {
            using var command = connection.CreateCommand();
            // One command for each statement: in a command with several, errors after the first one that returns a row, such as a PRAGMA, would be ignored.
            foreach (var statement in _setup)
            {
                command.CommandText = statement;
                command.ExecuteNonQuery();
            }
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        KeepPrivate(path);
        return connection;
    }

    /// <summary>
    /// Makes the file accessible to its user only, because whoever knows an id can
    /// read as its owner. SQLite gives its -wal and -shm files the same permissions.
    /// </summary>
    private static void KeepPrivate(string path)
    {
        try
        {
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (UnauthorizedAccessException)
        {
            // Some file systems don't support permissions.
        }
    }

    /// <summary>Opens a lock file, because both apps may start at the same time: one could take the file that the other is creating for damaged.</summary>
    /// <returns>The lock, to be disposed; null if the file can't be created or stays locked for too long.</returns>
    private FileStream? WaitForTurn()
    {
        FileStream? turn = null;
        SpinWait.SpinUntil(() => TakeTurn(out turn), _lockTimeout);
        return turn;
    }

    /// <returns>False while another process holds the lock. True if it was taken, or can't be taken at all.</returns>
    private bool TakeTurn(out FileStream? turn)
    {
        turn = null;
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;     // otherwise other users of the machine could lock it
        try
        {
            turn = new FileStream($"{_path}.turn", options);
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return !_locked.Contains(fault.HResult);
        }
    }

    private string? FindDamage()
    {
        if (!File.Exists(_path) && !File.Exists(LastCopy))
            return null;
        if (IsEmpty)
            return "it is empty, or gone";
        using var file = Connect(_path);
        return PlayersRescue.FindDamage(file);
    }

    /// <summary>Replaces the damaged file. The new one is completed before that, so that the next start can try again if this one fails.</summary>
    private void Renew()
    {
        if (IsEmpty && !File.Exists(LastCopy))
            return;                              // nothing can be rescued, and a server that got no lock may be about to fill the file
        string draft = $"{_path}.new", aside = $"{_path}.damaged";
        File.Delete(draft);
        using (var sound = Open(draft))
        {
            var files = new[] { _path, LastCopy }.Where(File.Exists).Select(Connect).ToList();
            PlayersRescue.Fill(sound, files);
            files.ForEach(static file => file.Dispose());
        }
        // The write-ahead log belongs to the damaged file, so it is renamed together with it.
        foreach (var part in new[] { "-wal", "-shm" }.Where(part => File.Exists(_path + part)))
            File.Move(_path + part, aside + part, overwrite: true);
        if (IsEmpty)
            File.Move(draft, _path, overwrite: true);
        else
            File.Replace(draft, _path, aside);
    }

    private void Copy(Action<string>? onFault)
    {
        var draft = $"{_path}.copy";
        void Discard()
        {
            File.Delete(draft);
            File.Delete($"{draft}-journal");
        }
        try
        {
            using var turn = WaitForTurn();
            Discard();                           // left by a server that was killed while copying
            try
            {
                using (SqliteConnection file = Connect(_path), copy = Connect(draft))
                    file.BackupDatabase(copy);
                File.Move(draft, LastCopy, overwrite: true);
            }
            finally
            {
                Discard();                       // on a full disk a partial copy would take the space that the next changes need
            }
        }
        catch (Exception fault) when (fault is SqliteException or IOException or UnauthorizedAccessException)
        {
            onFault?.Invoke($"{_path} has no new backup, because it couldn't be copied: {fault.Message}");
        }
    }
}
