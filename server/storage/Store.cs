using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Brindlecove.Server;

/// <summary>The database: records by owner and type, and who is known under which name.</summary>
sealed class Store : IDisposable
{
    readonly SqliteConnection database;
    readonly SqliteCommand load, save, find, name;
    bool isChanging, hasFailed;

    public Store(string folder)
    {
        var file = Path.Combine(folder, "server.db");
        database = new($"Data Source={file};Pooling=False;Default Timeout=1");
        try
        {
            database.Open();
            // Answers wait until the disk has what they promise. Nobody else may write meanwhile, since much is kept in memory.
            Run("pragma locking_mode=exclusive; pragma journal_mode=wal; pragma synchronous=full");
            Prepare(file);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is 5 or 6)
        {
            database.Dispose();
            throw new IOException($"Another server uses {file}", error);
        }
        catch
        {
            database.Dispose();
            throw;
        }
        load = Command("select type, bytes from records where owner = $1");
        save = Command("insert or replace into records values ($1, $2, $3)");
        find = Command("select owner from names where kind = $1 and name = $2");
        name = Command("insert or replace into names values ($1, $2, $3)");
    }

    /// <summary>Everything kept for an owner, by type.</summary>
    public Dictionary<string, byte[]> Load(string owner)
    {
        Give(load, owner);
        using var rows = load.ExecuteReader();
        var records = new Dictionary<string, byte[]>();
        while (rows.Read()) records.Add(rows.GetString(0), rows.GetFieldValue<byte[]>(1));
        return records;
    }

    public void Save(string owner, string type, byte[] bytes) => Change(save, owner, type, bytes);

    /// <summary>Who is known under a name of this kind, or nobody.</summary>
    public string? Find(string kind, string called)
    {
        Give(find, kind, called);
        return (string?)find.ExecuteScalar();
    }

    public void Name(string kind, string called, string owner) => Change(name, kind, called, owner);

    /// <summary>Makes everything since the last time last.</summary>
    public void Commit()
    {
        if (hasFailed) throw new SqliteException("An earlier change failed", 1);
        if (isChanging) Run("commit");
        isChanging = false;
    }

    /// <summary>Takes back everything since the last time.</summary>
    public void Rollback()
    {
        if (!isChanging) return;
        isChanging = hasFailed = false;
        Run("rollback");
    }

    public void Dispose() => database.Dispose();

    // The tables have changed over time. Older ones are brought up to date, one step after another.
    void Prepare(string file)
    {
        var steps = (Action[])[MakeTables, SplitBelongings];
        var layout = (long)Command("pragma user_version").ExecuteScalar()!;
        if (layout > steps.Length) throw new IOException($"{file} was written by a newer server");
        if (layout == steps.Length) return;
        Run("begin");
        foreach (var step in steps[(int)layout..]) step();
        Run($"pragma user_version = {steps.Length}; commit");
    }

    void MakeTables() => Run("""
        create table records (owner text, type text, bytes blob not null, primary key (owner, type)) without rowid;
        create table names (kind text, name text, owner text not null, primary key (kind, name)) without rowid
        """);

    // Everything that a player owned was one record.
    void SplitBelongings()
    {
        using var insert = Command("insert into records values ($1, $2, $3)");
        using (var all = Command("select owner, bytes from records where type = 'StartupResponseProto'"))
        using (var rows = all.ExecuteReader())
            while (rows.Read())
                foreach (var share in Belongings.Descriptor.NestedTypes)
                {
                    Give(insert, rows.GetString(0), share.Name, share.Parser.WithDiscardUnknownFields(true).ParseFrom(rows.GetFieldValue<byte[]>(1)).ToByteArray());
                    insert.ExecuteNonQuery();
                }
        Run("delete from records where type = 'StartupResponseProto'");
    }

    void Change(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        // SQLite may have taken everything back itself; what followed would last at once, one piece at a time.
        if (hasFailed) throw new SqliteException("An earlier change failed", 1);
        if (!isChanging) Run("begin");
        isChanging = hasFailed = true;
        Give(command, values);
        command.ExecuteNonQuery();
        hasFailed = false;
    }

    static void Give(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
    }

    void Run(string sql)
    {
        using var command = Command(sql);
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(string sql)
    {
        var command = database.CreateCommand();
        command.CommandText = sql;
        for (var i = 1; sql.Contains($"${i}"); i++) command.Parameters.Add(new() { ParameterName = $"${i}" });
        return command;
    }
}
