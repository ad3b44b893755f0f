using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Korvanth.Zenk.Server.Data;

/// <summary>
/// The permanent data of the backend. Only the world's thread uses it, and each of its transactions is one in the database.
/// </summary>
internal sealed class Database : IDisposable
{
    /// <summary>Raise it if the programs so far would damage or misunderstand the data.</summary>
    private const int Version = 1;

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _statements = [];

    public Database(string path)
    {
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            Open(path);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    private void Open(string path)
    {
        _connection.Open();
        // Somebody may have gone back to an older version of the game.
        if (Long($"PRAGMA user_version") > Version)
            throw new InvalidDataException($"The accounts in {path} are from a newer version of the game. Start that one again.");
        // The database's own "lower" only supports ASCII.
        _connection.CreateFunction("folded", (string? text) => text?.ToLowerInvariant(), isDeterministic: true);
        Execute($"PRAGMA journal_mode = WAL");
        // Committed data survives a killed process. Only a power failure can lose the last transactions, and never parts of one.
        Execute($"PRAGMA synchronous = NORMAL");
        using var schema = new StreamReader(typeof(Database).Assembly.GetManifestResourceStream("Schema.sql")!);
        using var create = _connection.CreateCommand();
        create.CommandText = schema.ReadToEnd();
        create.ExecuteNonQuery();
        create.CommandText = $"PRAGMA user_version = {Version}";
        create.ExecuteNonQuery();
    }

    public void Begin() => Execute($"BEGIN");

    public void Commit() => Execute($"COMMIT");

    /// <summary>After some errors, such as a full disk, the database has already rolled back.</summary>
    public void Rollback()
    {
        if (raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            Execute($"ROLLBACK");
    }

    /// <summary>Returns the number of changed rows.</summary>
    public int Execute(Sql sql) => Prepare(sql).ExecuteNonQuery();

    public List<T> All<T>(Sql sql, Func<Row, T> read)
    {
        var rows = new List<T>();
        using var reader = Prepare(sql).ExecuteReader();
        while (reader.Read())
            rows.Add(read(new Row(reader)));
        return rows;
    }

    public T? First<T>(Sql sql, Func<Row, T> read)
    {
        using var reader = Prepare(sql).ExecuteReader();
        return reader.Read() ? read(new Row(reader)) : default;
    }

    /// <summary>Returns the first column of the first row, or 0 without rows.</summary>
    public long Long(Sql sql) => First(sql, static row => row.Long(0));

    public string? Text(Sql sql) => First(sql, static row => row.Has(0) ? row.Text(0) : null);

    public bool Any(Sql sql) => First(sql, static _ => true);

    public void Dispose()
    {
        foreach (var statement in _statements.Values)
            statement.Dispose();
        _connection.Dispose();
    }

    private SqliteCommand Prepare(Sql sql)
    {
        var text = sql.Text;
        if (!_statements.TryGetValue(text, out var statement))
        {
            statement = _connection.CreateCommand();
            statement.CommandText = text;
            for (var i = 0; i < sql.Values.Count; i++)
                statement.Parameters.Add(new SqliteParameter("$p" + i, null));
            _statements[text] = statement;
        }
        for (var i = 0; i < sql.Values.Count; i++)
            statement.Parameters[i].Value = sql.Values[i];
        return statement;
    }
}
