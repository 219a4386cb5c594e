using Microsoft.Data.Sqlite;

namespace Corvelle.Server;

/// <summary>Finds out whether a file of players is damaged, and takes over each row that can still be read, whatever lies around it.</summary>
internal static class PlayersRescue
{
    private const string Unreadable = "CASE WHEN json_valid(state) THEN state ->> 'Id' END IS NOT id";

    private static readonly string[] _tables = ["players", "deleted_players", "transactions", "events", "owners"];

    /// <summary>A table is missing or of an unknown kind; a page is damaged; it is no database.</summary>
    private static readonly int[] _damages = [1, 11, 26];

    /// <returns>What is wrong; none when everybody can be read.</returns>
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

    /// <summary>Fills a new file from several. Of what is in more than one, the first counts.</summary>
    public static void Fill(SqliteConnection sound, IEnumerable<SqliteConnection> files)
    {
        using var transaction = sound.BeginTransaction();
        foreach (var file in files)
        {
            Run(file, "PRAGMA writable_schema = ON");        // else nothing can be read in a file whose end is missing
            foreach (var table in _tables)
                TakeOver(sound, file, table);
            Run(sound, $"DELETE FROM players WHERE {Unreadable}");
        }
        Run(sound, "DELETE FROM players WHERE id IN (SELECT id FROM deleted_players)");
        // A lost save that has an owner would count as deleted.
        Run(sound, "DELETE FROM owners WHERE player NOT IN (SELECT id FROM players UNION SELECT id FROM deleted_players)");
        transaction.Commit();
        Run(sound, "PRAGMA wal_checkpoint(TRUNCATE)");       // a full disk ends it here: what lies beside the new file wouldn't come along
    }

    private static bool IsDamage(SqliteException fault) => _damages.Contains(fault.SqliteErrorCode);

    private static void TakeOver(SqliteConnection sound, SqliteConnection file, string table)
    {
        // From both ends as far as the damage.
        var places = new[] { "ASC", "DESC" }.SelectMany(order => Read(file, $"SELECT rowid FROM {table} NOT INDEXED ORDER BY rowid {order}"))
            .Select(static row => row[0]).Distinct();
        var rows = places.SelectMany(place => Read(file, $"SELECT * FROM {table} WHERE rowid = {place}"))
            .Concat(Read(file, $"SELECT * FROM {table} ORDER BY 1"));         // a table of ids alone stands in its index once more
        foreach (var row in rows)
            Run(sound, $"INSERT OR IGNORE INTO {table} VALUES ({string.Join(", ", row.Select(static (_, column) => $"${column}"))})", row);
    }

    /// <summary>As much as can be read.</summary>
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
            // The others are saved.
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
