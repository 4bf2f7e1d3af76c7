using Microsoft.Data.Sqlite;

namespace Brindlecove.Server;

/// <summary>
/// The database: records by owner and type, lists by number, who is known under which name, and who stands where in which ranking.
/// </summary>
sealed partial class Store : IDisposable
{
    readonly SqliteConnection database;
    readonly SqliteCommand load, newest, save, trim, find, search, name, unname, rank, unrank, best, above, below, place;
    bool isChanging, hasFailed;

    Store(string file)
    {
        database = Connect(file);
        try
        {
            database.Open();
            // Answers wait until the disk has what they promise. Nobody else may write meanwhile, since much is kept in memory.
            Run("pragma locking_mode=exclusive; pragma journal_mode=wal; pragma synchronous=full");
            Check();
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
        load = Command("select type, bytes from records where owner = $1 and number = 0");
        newest = Command("select number, bytes from records where owner = $1 and type = $2 and number > 0 order by number desc limit $3");
        save = Command("insert or replace into records values ($1, $2, $3, $4, seal($4))");
        trim = Command("delete from records where owner = $1 and type = $2 and number > 0 and number <= $3");
        find = Command("select owner from names where kind = $1 and name = $2");
        search = Command("select owner from names where kind = $1 and instr(name, $2) > 0 order by name limit $3");
        name = Command("insert or replace into names values ($1, $2, $3)");
        unname = Command("delete from names where kind = $1 and name = $2");
        rank = Command("insert or replace into ranks values ($1, $2, $3)");
        unrank = Command("delete from ranks where kind = $1 and owner = $2");
        best = Command("select owner, value from ranks where kind = $1 order by value desc, owner limit $3 offset $2");
        above = Command("select owner, value from ranks where kind = $1 and (value, owner) >= ($2, $4) order by value, owner limit $3");
        below = Command("select owner, value from ranks where kind = $1 and (value, owner) < ($2, $4) order by value desc, owner desc limit $3");
        place = Command("select 1 + count(*) from ranks where kind = $1 and (value > $3 or value = $3 and owner < $2)");
    }

    /// <summary>Everything kept for an owner, by type.</summary>
    public Dictionary<string, byte[]> Load(string owner) => Rows(load, owner).ToDictionary(row => (string)row[0], row => (byte[])row[1]);

    /// <summary>The newest entries of an owner's list and their numbers, the last one first.</summary>
    public List<(long Number, byte[] Bytes)> Newest(string owner, string type, int most) =>
        [.. Rows(newest, owner, type, most).Select(row => ((long)row[0], (byte[])row[1]))];

    /// <param name="number">0 for what there is one of, otherwise its place in the list.</param>
    public void Save(string owner, string type, long number, byte[] bytes) => Change(save, owner, type, number, bytes);

    /// <summary>Forgets a list up to a number.</summary>
    public void Trim(string owner, string type, long number) => Change(trim, owner, type, number);

    /// <summary>Who is known under a name of this kind, or nobody.</summary>
    public string? Find(string kind, string called)
    {
        Give(find, kind, called);
        return (string?)find.ExecuteScalar();
    }

    /// <summary>Those whose names of this kind have something in them, by name.</summary>
    public List<string> Search(string kind, string part, int most) => [.. Rows(search, kind, part, most).Select(row => (string)row[0])];

    public void Name(string kind, string called, string owner) => Change(name, kind, called, owner);

    /// <summary>Makes a name free again.</summary>
    public void Unname(string kind, string called) => Change(unname, kind, called);

    public void Rank(string kind, string owner, long value) => Change(rank, kind, owner, value);

    /// <summary>Takes somebody out of a ranking.</summary>
    public void Unrank(string kind, string owner) => Change(unrank, kind, owner);

    /// <summary>The best of a ranking after the first so many.</summary>
    public List<(string Owner, long Value)> Best(string kind, int skipped, int most) => Ranked(best, kind, skipped, most);

    /// <summary>Those who have so much or more, the nearest first.</summary>
    public List<(string Owner, long Value)> Above(string kind, long value, string owner, int most) => Ranked(above, kind, value, most, owner);

    /// <summary>Those who have less, the nearest first.</summary>
    public List<(string Owner, long Value)> Below(string kind, long value, string owner, int most) => Ranked(below, kind, value, most, owner);

    /// <summary>The place that somebody has, or would have, with so much.</summary>
    public int Place(string kind, string owner, long value)
    {
        Give(place, kind, owner, value);
        return (int)(long)place.ExecuteScalar()!;
    }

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

    static List<(string, long)> Ranked(SqliteCommand command, string kind, long from, int most, params ReadOnlySpan<object> more) =>
        [.. Rows(command, [kind, from, most, .. more]).Select(row => ((string)row[0], (long)row[1]))];

    static List<object[]> Rows(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        Give(command, values);
        using var reader = command.ExecuteReader();
        var rows = new List<object[]>();
        while (reader.Read())
        {
            var row = new object[reader.FieldCount];
            reader.GetValues(row);
            rows.Add(row);
        }
        return rows;
    }

    static void Give(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (var i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
    }

    void Run(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql);
        Give(command, values);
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
