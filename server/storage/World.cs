using System.Threading.Channels;
using Microsoft.Data.Sqlite;

namespace Brindlecove.Server;

/// <summary>
/// Everything that lasts, and the one place where it changes. Turns follow one another, so nothing in them needs a lock. Those
/// that wait are made to last together, and only then are their answers sent.
/// </summary>
sealed class World : IAsyncDisposable
{
    const int MostTogether = 256, MostInMemory = 2_000;

    readonly Channel<(Connection? Client, string Tag, Action<Turn> Act, TaskCompletionSource? Done)> queue =
        Channel.CreateUnbounded<(Connection?, string, Action<Turn>, TaskCompletionSource?)>(new() { SingleReader = true });

    readonly Dictionary<string, Records> known = [];
    readonly List<Record> inUse = [];
    readonly Queue<string> round = [];
    readonly Task work;

    public World(Store store, Content content, ServerOptions options)
    {
        (Store, Content, Options) = (store, content, options);
        queue.Writer.TryWrite((null, "", turn =>
        {
            Neighbours.MoveIn(turn);
            turn.Keep();
        }, null));
        work = Task.Run(Work);
    }

    public Store Store { get; }

    public Content Content { get; }

    public ServerOptions Options { get; }

    /// <summary>Who plays, and from where. For turns only.</summary>
    public Dictionary<string, Connection> Online { get; } = [];

    /// <summary>The next of those who play, in turns. For turns only.</summary>
    public List<string> NextOnline(int most)
    {
        if (round.Count == 0)
            foreach (var id in Online.Keys) round.Enqueue(id);
        var next = new List<string>();
        while (next.Count < most && round.TryDequeue(out var id))
            if (Online.ContainsKey(id)) next.Add(id);
        return next;
    }

    /// <summary>The codes of requests that have been answered before. For turns only.</summary>
    public HashSet<int> Answered { get; } = [];

    /// <summary>Takes a turn for somebody, as long as the server runs. What it does not keep is forgotten.</summary>
    public bool Do(Connection client, string tag, Action<Turn> act) => queue.Writer.TryWrite((client, tag, act, null));

    /// <summary>The same for nobody in particular, who waits until it is done and lasts.</summary>
    public Task Do(Action<Turn> act)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        if (!queue.Writer.TryWrite((null, "", act, done))) done.SetException(new ObjectDisposedException(nameof(GameServer)));
        return done.Task;
    }

    public Records RecordsOf(string owner)
    {
        if (!known.TryGetValue(owner, out var records)) known.Add(owner, records = new(owner, Store, inUse));
        return records;
    }

    public void Keep(List<Action<Store>> changes)
    {
        foreach (var record in inUse) record.Keep(Store);
        foreach (var change in changes) change(Store);
        inUse.Clear();
    }

    public void Forget()
    {
        foreach (var record in inUse) record.Forget();
        inUse.Clear();
    }

    public async ValueTask DisposeAsync()
    {
        queue.Writer.TryComplete();
        await work;
        Store.Dispose();
    }

    async Task Work()
    {
        var turns = new List<(Turn Turn, TaskCompletionSource? Done, Exception? Error)>();
        while (await queue.Reader.WaitToReadAsync())
        {
            while (turns.Count < MostTogether && queue.Reader.TryRead(out var next))
            {
                var turn = new Turn(this, next.Client, next.Tag);
                turns.Add((turn, next.Done, Try(() => Take(turn, next.Act))));
            }
            var failure = turns.Select(turn => turn.Error).FirstOrDefault(error => error is SqliteException) ?? Try(Store.Commit);
            if (failure is not null) GiveUp(failure);
            foreach (var (turn, done, error) in turns)
            {
                if (failure is null) turn.Send();
                else turn.Client?.Break();
                if ((error ?? failure) is not { } reason) done?.SetResult();
                else if (done is not null) done.SetException(reason);
                else if (error is not null) Options.Log($"{error}");
            }
            turns.Clear();
            if (known.Count > MostInMemory) known.Clear();
        }
    }

    void Take(Turn turn, Action<Turn> act)
    {
        try
        {
            act(turn);
            turn.Finish();
        }
        finally
        {
            Forget();
        }
    }

    // What could not be written never happened. The players concerned are cut off, and find everything as it was.
    void GiveUp(Exception failure)
    {
        Options.Log($"Nothing can be saved: {failure.Message}");
        Try(Store.Rollback);
        known.Clear();
    }

    static Exception? Try(Action act)
    {
        try
        {
            act();
            return null;
        }
        catch (Exception error)
        {
            return error;
        }
    }
}
