using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>Checks whether a database of players is damaged, and copies every row that can still be read into a new one.</summary>
internal static class PlayersRescue
{
    private const string Unreadable = "CASE WHEN json_valid(state) THEN state ->> 'Id' END IS NOT id";

    private static readonly string[] _tables = ["players", "deleted_players", "transactions", "events", "owners"];

    /// <summary>SQLite error codes of a damaged file: a missing or unknown table, a damaged page, not a database.</summary>
    private static readonly int[] _damages = [1, 11, 26];

    /// <returns>Description of the damage; null if every player can be read.</returns>
    public static string? FindDamage(SqliteConnection file)
    {
        try
        {
            return Rows(file, "PRAGMA integrity_check(1)").Single() is [string fault] && fault != "ok" ? fault.Split('\n')[^1]
                : Rows(file, $"SELECT 1 FROM players WHERE {Unreadable}").Any() ? "a save can't be read"
                : null;
        }
        catch (SqliteException damage) when (IsDamage(damage))
        {
            return damage.Message;
        }
    }

    /// <summary>Fills a new file from several others. If a row is in more than one of them, the first one is used.</summary>
    public static void Fill(SqliteConnection sound, IEnumerable<SqliteConnection> files)
    {
        using var transaction = sound.BeginTransaction();
        foreach (var file in files)
        {
            Run(file, "PRAGMA writable_schema = ON");        // otherwise nothing can be read from a truncated file
            foreach (var table in _tables)
                TakeOver(sound, file, table);
            Run(sound, $"DELETE FROM players WHERE {Unreadable}");
        }
        Run(sound, "DELETE FROM players WHERE id IN (SELECT id FROM deleted_players)");
        // Otherwise a lost save that still has an owner would be listed as deleted when the file is opened.
        Run(sound, "DELETE FROM owners WHERE player NOT IN (SELECT id FROM players UNION SELECT id FROM deleted_players)");
        transaction.Commit();
        // Throws if the disk is full; rows left in the -wal file would be lost, because only the main file is moved.
        Run(sound, "PRAGMA wal_checkpoint(TRUNCATE)");
    }

    private static bool IsDamage(SqliteException fault) => _damages.Contains(fault.SqliteErrorCode);

    private static void TakeOver(SqliteConnection sound, SqliteConnection file, string table)
    {
        // Collects row ids from both ends of the table, each time up to the damage.
        var places = new[] { "ASC", "DESC" }.SelectMany(order => Read(file, $"SELECT rowid FROM {table} NOT INDEXED ORDER BY rowid {order}"))
            .Select(static row => row[0]).Distinct();
        var rows = places.SelectMany(place => Read(file, $"SELECT * FROM {table} WHERE rowid = {place}"))
            .Concat(Read(file, $"SELECT * FROM {table} ORDER BY 1"));         // a table with only an id column is stored a second time, in its index
        foreach (var row in rows)
            Run(sound, $"INSERT OR IGNORE INTO {table} VALUES ({string.Join(", ", row.Select(static (_, column) => $"${column}"))})", row);
    }

    /// <summary>Returns the rows up to the first damaged one.</summary>
    private static List<object[]> Read(SqliteConnection file, string query)
    {
        var rows = new List<object[]>();
        try
        {
            foreach (var row in Rows(file, query))
                rows.Add(row);
        }
        catch (SqliteException damage) when (IsDamage(damage))
        {
            // The rows before the damage are returned.
        }
        return rows;
    }

    private static IEnumerable<object[]> Rows(SqliteConnection file, string query)
    {
        using var command = file.CreateCommand();
        command.CommandText = query;
        using var row = command.ExecuteReader();
        while (row.Read())
        {
            var values = new object[row.FieldCount];
            row.GetValues(values);
            yield return values;
        }
    }

    /// <param name="values">For $0, $1 and so on.</param>
    private static void Run(SqliteConnection file, string text, params ReadOnlySpan<object> values)
    {
        using var command = file.CreateCommand();
        command.CommandText = text;
        for (var place = 0; place < values.Length; place++)
            command.Parameters.AddWithValue($"${place}", values[place]);
        command.ExecuteNonQuery();
    }
}
