using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>
/// The file that holds the players. A start at which everybody could be read makes a copy of it, beside the running server.
/// A damaged file is kept, and gives way to a new one with all that can still be read in it, and in the copy.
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
        // Who gets a save back: an account, or the device that it was last read on.
        "CREATE TABLE IF NOT EXISTS owners (owner TEXT PRIMARY KEY, player TEXT NOT NULL)",
        // Other devices still ask for them.
        "CREATE TABLE IF NOT EXISTS deleted_players (id TEXT PRIMARY KEY)",
        // What an earlier version deleted is known by its owners alone.
        "INSERT OR IGNORE INTO deleted_players SELECT player FROM owners WHERE player NOT IN (SELECT id FROM players)",
        "CREATE TABLE IF NOT EXISTS events (name TEXT PRIMARY KEY, ends INTEGER NOT NULL)",
        // After a kill the last steps lie beside the file: who copies only that one shall have them.
        "PRAGMA wal_checkpoint(PASSIVE)",
    ];

    /// <summary>What the system says of a file that somebody else has locked: Linux, macOS, Windows.</summary>
    private static readonly int[] _locked = [11, 35, unchecked((int)0x80070020)];

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(10);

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

    /// <summary>Everybody as she was when the server started last.</summary>
    private string LastCopy => $"{_path}.last";

    private bool IsEmpty => new FileInfo(_path) is not { Exists: true, Length: > 0 };

    /// <summary>Where a link leads that stands in the players' place, while that is missing, like a drive that was taken out. Nobody begins anew then.</summary>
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
            // One by one: of several in one text, only the first tells when it fails.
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

    /// <summary>Whoever knows an id reads as its owner, so the file is for the user alone. What SQLite puts beside it follows.</summary>
    private static void KeepPrivate(string path)
    {
        try
        {
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (UnauthorizedAccessException)
        {
            // Some drives know no such rights.
        }
    }

    /// <summary>Both apps may start at the same moment. One waits: else it would take for damaged what the other one is only making.</summary>
    /// <returns>None where no file can be made.</returns>
    private FileStream? WaitForTurn()
    {
        FileStream? turn = null;
        SpinWait.SpinUntil(() => TakeTurn(out turn), _patience);
        return turn;
    }

    /// <returns>False while the other one has it.</returns>
    private bool TakeTurn(out FileStream? turn)
    {
        turn = null;
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;     // other users could lock it, too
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

    /// <summary>The new file takes the old one's place when it is whole: until then the next start can try again.</summary>
    private void Renew()
    {
        if (IsEmpty && !File.Exists(LastCopy))
            return;                              // another server may be about to fill it
        string draft = $"{_path}.new", aside = $"{_path}.damaged";
        File.Delete(draft);
        using (var sound = Open(draft))
        {
            var files = new[] { _path, LastCopy }.Where(File.Exists).Select(Connect).ToList();
            PlayersRescue.Fill(sound, files);
            files.ForEach(static file => file.Dispose());
        }
        // The last steps, if only the old file can take them in.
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
            Discard();                           // a server that was killed meanwhile has left its own
            try
            {
                using (SqliteConnection file = Connect(_path), copy = Connect(draft))
                    file.BackupDatabase(copy);
                File.Move(draft, LastCopy, overwrite: true);
            }
            finally
            {
                Discard();                       // on a full disk half a copy would take the room that the next lines need
            }
        }
        catch (Exception fault) when (fault is SqliteException or IOException or UnauthorizedAccessException)
        {
            onFault?.Invoke($"{_path} has no new backup, because it couldn't be copied: {fault.Message}");
        }
    }
}
