using System.Globalization;
using System.Security.Cryptography;
using Com.Sorvik.Proto;
using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Brindlecove.Server;

// Each good start leaves a copy of everything. What is found damaged later comes from there, and whom that sets back is told.
sealed partial class Store
{
    const int Corrupt = 11, NoDatabase = 26;

    /// <summary>Opens the database of a folder, and mends it if it must.</summary>
    public static Store Open(string folder, Action<string> log)
    {
        var (file, copy) = (Path.Combine(folder, "server.db"), Path.Combine(folder, "server.copy"));
        DateTime? setBackTo = null;
        while (true)
        {
            try
            {
                // A copy is made of what was there before. An empty database would pass for a new one, and be copied over it.
                if (File.Exists(copy) && new FileInfo(file) is not { Exists: true, Length: > 0 }) throw new SqliteException("nothing is in it", Corrupt);
                return OpenSound(file, copy, setBackTo, log);
            }
            catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
            {
                log($"{file} is damaged and is set aside: {error.Message}");
                setBackTo = File.Exists(copy) ? File.GetLastWriteTime(copy) : null;
                Replace(file, copy);
            }
        }
    }

    static Store OpenSound(string file, string copy, DateTime? setBackTo, Action<string> log)
    {
        var store = new Store(file);
        try
        {
            if (setBackTo is { } time) store.Tell("", time);
            store.MendRecords(copy, log);
            store.Copy(copy, log);
            return store;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    // If the copy turns out to be damaged as well, there is none the next time.
    static void Replace(string file, string copy)
    {
        var aside = $"{file}-damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";
        foreach (var part in (string[])["", "-wal", "-shm"])
            if (File.Exists(file + part)) File.Move(file + part, aside + part);
        if (File.Exists(copy)) File.Move(copy, file);
    }

    static SqliteConnection Connect(string file)
    {
        var database = new SqliteConnection($"Data Source={file};Pooling=False;Default Timeout=1");
        database.CreateFunction("seal", (byte[] bytes) => BitConverter.ToInt64(MD5.HashData(bytes)), isDeterministic: true);
        return database;
    }

    void Check()
    {
        using var check = Command("pragma quick_check(1)");
        if (check.ExecuteScalar() is not "ok" and var fault) throw new SqliteException($"{fault}", Corrupt);
    }

    // A damaged copy is as good as none.
    static Store? OpenCopy(string copy)
    {
        try { return File.Exists(copy) ? new(copy) : null; }
        catch (SqliteException) { return null; }
    }

    // All that belongs to the same owner comes from the same time.
    void MendRecords(string copy, Action<string> log)
    {
        using var damaged = Command("select distinct owner from records where seal <> seal(bytes)");
        var owners = Rows(damaged).ConvertAll(row => (string)row[0]);
        if (owners.Count == 0) return;
        log($"Damaged records of {string.Join(", ", owners)}");
        using var old = OpenCopy(copy);
        Run("begin");
        foreach (var owner in owners)
        {
            using var all = old?.Command("select type, number, bytes from records where owner = $1 and seal = seal(bytes)");
            var rows = all is null ? [] : Rows(all, owner);
            Run(rows.Count > 0 ? "delete from records where owner = $1" : "delete from records where owner = $1 and seal <> seal(bytes)", owner);
            foreach (var row in rows) Run("insert into records values ($1, $2, $3, $4, seal($4))", owner, row[0], row[1], row[2]);
            if (rows.Count > 0) Tell(owner, File.GetLastWriteTime(copy));
        }
        // Neighbours among them move in anew.
        Run($"delete from records where type = '{nameof(MovedIn)}'; commit");
    }

    /// <summary>Leaves word for a player, or for everybody, who hears it at the next start-up.</summary>
    void Tell(string owner, DateTime time)
    {
        var date = time.ToString("d MMMM 'at' H:mm", CultureInfo.InvariantCulture);
        var news = new SendAdminMessageResponseProto { Message = $"Your saved game was damaged. You are back where you were on {date}." };
        Run($"insert or replace into records select distinct owner, '{nameof(SendAdminMessageResponseProto)}', 0, $1, seal($1) from records where $2 in ('', owner)", news.ToByteArray(), owner);
    }

    void Copy(string copy, Action<string> log)
    {
        var next = $"{copy}-new";
        try
        {
            File.Delete(next);
            using (var target = new SqliteConnection($"Data Source={next};Pooling=False"))
            {
                target.Open();
                database.BackupDatabase(target);
            }
            File.Move(next, copy, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"There is no new copy of the players: {error.Message}");
        }
    }
}
