using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

// The tables have changed over time. Older ones are brought up to date, one step after another.
sealed partial class Store
{
    void Prepare(string file)
    {
        var steps = (Action[])[MakeTables, SplitBelongings, AddListsAndRanks];
        using var version = Command("pragma user_version");
        var layout = (long)version.ExecuteScalar()!;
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
        using var all = Command("select owner, bytes from records where type = 'StartupResponseProto'");
        foreach (var row in Rows(all))
            foreach (var share in Belongings.Descriptor.NestedTypes)
                Run("insert into records values ($1, $2, $3)", row[0], share.Name, share.Parser.WithDiscardUnknownFields(true).ParseFrom((byte[])row[1]).ToByteArray());
        Run("delete from records where type = 'StartupResponseProto'");
    }

    // The seal tells a damaged record from a sound one.
    void AddListsAndRanks()
    {
        Run("""
            alter table records rename to old;
            create table records (owner text, type text, number integer, bytes blob not null, seal integer not null, primary key (owner, type, number)) without rowid;
            insert into records select owner, type, 0, bytes, seal(bytes) from old;
            drop table old;
            create table ranks (kind text, owner text, value integer not null, primary key (kind, owner)) without rowid;
            create index ranks_by_value on ranks (kind, value)
            """);
        using var users = Command($"select bytes from records where type = '{nameof(FullUserProto)}'");
        foreach (var row in Rows(users))
        {
            var user = (FullUserProto)Read(FullUserProto.Parser, row[0]);
            foreach (var (kind, value) in Standing.Of(user).Ranks) Run("insert into ranks values ($1, $2, $3)", kind, user.UserUuid, value);
        }
    }

    // These records had no seal yet. What cannot be read is empty, so that everybody else can play.
    static IMessage Read(MessageParser parser, object bytes)
    {
        try { return parser.WithDiscardUnknownFields(true).ParseFrom((byte[])bytes); }
        catch (InvalidProtocolBufferException) { return parser.ParseFrom([]); }
    }
}
