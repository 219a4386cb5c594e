using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>
/// Keeps the players. One connection serves all requests in turn: a turn takes a fraction of a millisecond.
/// Both apps may run side by side, each with a server on the same file; then one waits for the other.
/// </summary>
internal sealed class PlayerStore : IDisposable
{
    private const int IdLength = 32;

    private readonly Lock _turn = new();
    private readonly TimeProvider _clock;
    private readonly PlayersFile _file;
    private bool _isInTransaction;

    public PlayerStore(string folder, TimeProvider clock, Action<string>? onFault) => (_clock, _file) = (clock, new(folder, onFault));

    /// <summary>Nothing else proves who asks, so an id can't be guessed.</summary>
    public static string NewId() => RandomNumberGenerator.GetHexString(IdLength, lowercase: true);

    public static bool IsId(string text) => text.Length == IdLength && text.All(char.IsAsciiHexDigitLower);

    public void Add(Player player) => Write(player);

    public bool Has(string id) => FindState(id) is not null;

    /// <summary>The ids of those who read last, newest first.</summary>
    public IReadOnlyList<string> Latest(int count) => List(static row => row.GetString(0), "SELECT id FROM players ORDER BY seen DESC LIMIT $a", count);

    public T Read<T>(string id, Func<Player, T> read)
    {
        lock (_turn)
            return read(Find(id));
    }

    /// <summary>Looks and writes in one step: nobody comes between, and when it throws, everything stays as it was.</summary>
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

    /// <summary>Whether this purchase was done already, by whomever. Asked, like the next one, within a change.</summary>
    public bool IsProcessed(string transaction) => Run("SELECT 1 FROM transactions WHERE id = $a", transaction) is not null;

    public void MarkProcessed(string transaction) => Run("INSERT INTO transactions VALUES ($a)", transaction);

    /// <summary>The last save of an account or a device, also when it was deleted.</summary>
    public string? FindOwned(string owner) => Run("SELECT player FROM owners WHERE owner = $a", owner) as string;

    public void SetOwner(string owner, string id) => Run("INSERT INTO owners VALUES ($a, $b) ON CONFLICT (owner) DO UPDATE SET player = excluded.player", owner, id);

    /// <summary>All owners whose names begin so and who have a save, with it.</summary>
    public IReadOnlyList<(string Owner, string Player)> Owners(string start) => List(static row => (row.GetString(0), row.GetString(1)),
        "SELECT owner, player FROM owners WHERE substr(owner, 1, length($a)) = $a AND player IN (SELECT id FROM players) ORDER BY owner", start);

    /// <summary>The names of a save's owners that begin so.</summary>
    public IReadOnlyList<string> OwnersOf(string id, string start) => List(static row => row.GetString(0),
        "SELECT owner FROM owners WHERE player = $a AND substr(owner, 1, length($b)) = $b", id, start);

    public void Delete(string id) => Together(() =>
    {
        Run("INSERT OR IGNORE INTO deleted_players SELECT id FROM players WHERE id = $a", id);
        return Run("DELETE FROM players WHERE id = $a", id);
    });

    /// <summary>Takes away a save that nobody misses. Another one gets its owners: so their devices change over without a word.</summary>
    public void Replace(string id, string successor) => Together(() =>
    {
        Run("UPDATE owners SET player = $b WHERE player = $a", id, successor);
        return Run("DELETE FROM players WHERE id = $a", id);
    });

    public bool IsDeleted(string id) => Run("SELECT 1 FROM deleted_players WHERE id = $a", id) is not null;

    /// <summary>Unix seconds; none when nobody has set one.</summary>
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

    /// <summary>Carries a command out. One that is left open makes all that follow slower.</summary>
    /// <returns>The first thing that it finds.</returns>
    private object? Run(string text, params ReadOnlySpan<object> values)
    {
        lock (_turn)
        {
            using var command = Command(text, values);
            return command.ExecuteScalar();
        }
    }

    /// <summary>All that a question finds.</summary>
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
