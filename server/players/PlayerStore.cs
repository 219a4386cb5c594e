using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>
/// Stores the players in a SQLite database. All requests share one connection, which each of them locks for a fraction of a millisecond.
/// Both apps may run at the same time, each with its own server on the same file; SQLite then lets one wait for the other.
/// </summary>
internal sealed class PlayerStore : IDisposable
{
    private const int IdLength = 32;

    private readonly Lock _turn = new();
    private readonly TimeProvider _clock;
    private readonly PlayersFile _file;
    private bool _isInTransaction;

    public PlayerStore(string folder, TimeProvider clock, Action<string>? onFault) => (_clock, _file) = (clock, new(folder, onFault));

    /// <summary>Creates a random id. It must be impossible to guess, because a client proves its identity by this id alone.</summary>
    public static string NewId() => RandomNumberGenerator.GetHexString(IdLength, lowercase: true);

    public static bool IsId(string text) => text.Length == IdLength && text.All(char.IsAsciiHexDigitLower);

    public void Add(Player player) => Write(player);

    public bool Has(string id) => FindState(id) is not null;

    /// <summary>Ids of the players stored last, newest first.</summary>
    public IReadOnlyList<string> Latest(int count) => List(static row => row.GetString(0), "SELECT id FROM players ORDER BY seen DESC LIMIT $a", count);

    public T Read<T>(string id, Func<Player, T> read)
    {
        lock (_turn)
            return read(Find(id));
    }

    /// <summary>Runs several reads and writes in one transaction, which is rolled back if they throw. Nested calls join the outer transaction.</summary>
    public T Together<T>(Func<T> steps)
    {
        lock (_turn)
        {
            if (_isInTransaction)
                return steps();
            using var transaction = _file.Connection.BeginTransaction();
            _isInTransaction = true;
            try
            {
                var result = steps();
                transaction.Commit();
                return result;
            }
            finally
            {
                _isInTransaction = false;
            }
        }
    }

    /// <summary>Stores the player after the change; when the change throws, everything stays as it was.</summary>
    public T Change<T>(string id, Func<Player, T> change) => Together(() =>
    {
        var player = Find(id);
        var result = change(player);
        Write(player);
        return result;
    });

    /// <summary>
    /// Whether this purchase was already processed, for any player. Call this method
    /// and Book within Change, so that they share a transaction.
    /// </summary>
    public bool IsProcessed(string transaction) => Run("SELECT 1 FROM transactions WHERE id = $a", transaction) is not null;

    public void MarkProcessed(string transaction) => Run("INSERT INTO transactions VALUES ($a)", transaction);

    /// <summary>Id of the save last linked to an account or a device, even if it was deleted.</summary>
    public string? FindOwned(string owner) => Run("SELECT player FROM owners WHERE owner = $a", owner) as string;

    public void SetOwner(string owner, string id) =>
        Run("INSERT INTO owners VALUES ($a, $b) ON CONFLICT (owner) DO UPDATE SET player = excluded.player", owner, id);

    /// <summary>All owners whose name has this prefix and whose save exists.</summary>
    public IReadOnlyList<(string Owner, string Player)> Owners(string start) => List(static row => (row.GetString(0), row.GetString(1)),
        "SELECT owner, player FROM owners WHERE substr(owner, 1, length($a)) = $a AND player IN (SELECT id FROM players) ORDER BY owner", start);

    /// <summary>Names of the owners of a save that have this prefix.</summary>
    public IReadOnlyList<string> OwnersOf(string id, string start) => List(static row => row.GetString(0),
        "SELECT owner FROM owners WHERE player = $a AND substr(owner, 1, length($b)) = $b", id, start);

    public void Delete(string id) => Together(() =>
    {
        Run("INSERT OR IGNORE INTO deleted_players SELECT id FROM players WHERE id = $a", id);
        return Run("DELETE FROM players WHERE id = $a", id);
    });

    /// <summary>
    /// Deletes an unused save and gives its owners another one. It isn't listed
    /// as deleted, so that the app switches to the other one without a message.
    /// </summary>
    public void Replace(string id, string successor) => Together(() =>
    {
        Run("UPDATE owners SET player = $b WHERE player = $a", id, successor);
        return Run("DELETE FROM players WHERE id = $a", id);
    });

    public bool IsDeleted(string id) => Run("SELECT 1 FROM deleted_players WHERE id = $a", id) is not null;

    /// <summary>Unix time at which the event ends; null if no end was set.</summary>
    public long? FindEventEnd(string name) => Run("SELECT ends FROM events WHERE name = $a", name) as long?;

    public void SetEventEnd(string name, long? end)
    {
        if (end is { } seconds)
            Run("INSERT INTO events VALUES ($a, $b) ON CONFLICT (name) DO UPDATE SET ends = excluded.ends", name, seconds);
        else
            Run("DELETE FROM events WHERE name = $a", name);
    }

    public void Dispose() => _file.Dispose();

    /// <param name="values">For $a, $b and so on.</param>
    private SqliteCommand Command(string text, params ReadOnlySpan<object> values)
    {
        var command = _file.Connection.CreateCommand();
        command.CommandText = text;
        for (var place = 0; place < values.Length; place++)
            command.Parameters.AddWithValue($"${(char)('a' + place)}", values[place]);
        return command;
    }

    /// <summary>Runs a command and disposes it, because commands left open slow down all later ones.</summary>
    /// <returns>First column of the first row; null if there is no row.</returns>
    private object? Run(string text, params ReadOnlySpan<object> values)
    {
        lock (_turn)
        {
            using var command = Command(text, values);
            return command.ExecuteScalar();
        }
    }

    /// <summary>Runs a query and returns all its rows.</summary>
    private List<T> List<T>(Func<SqliteDataReader, T> read, string text, params ReadOnlySpan<object> values)
    {
        lock (_turn)
        {
            using var command = Command(text, values);
            using var row = command.ExecuteReader();
            var found = new List<T>();
            while (row.Read())
                found.Add(read(row));
            return found;
        }
    }

    private Player Find(string id) => FindState(id) is { } state
        ? JsonSerializer.Deserialize(state, PlayerJson.Default.Player)!
        : throw (IsDeleted(id) ? new RequestRefusedException("this save was deleted", id) : new RequestRefusedException("unknown player"));

    private string? FindState(string id) => Run("SELECT state FROM players WHERE id = $a", id) as string;

    private void Write(Player player) => Run(
        "INSERT INTO players VALUES ($a, $b, $c) ON CONFLICT (id) DO UPDATE SET state = excluded.state, seen = excluded.seen",
        player.Id, JsonSerializer.Serialize(player, PlayerJson.Default.Player), _clock.GetUtcNow().ToUnixTimeSeconds());
}
