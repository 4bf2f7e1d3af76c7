using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a beaten enemy leaves: it drops into the way, drifts along with the ground, and is picked up by whoever runs into it.</summary>
public sealed class PZCrate : Component
{
    const float startHeight = 170, gravity = -2600, restitution = 0.45f, bounceEnd = 160, Reach = 70, Loud = 600;

    public static readonly TQPrefab Template = new(() => new Node("Crate") { Components = { new PZCrate() } });

    readonly WorldSprite crate = new("crateopen"), reward = new();
    readonly Node box = new("Box"), prize = new("Prize") { Position = new(0, 64, 0), Scale = new(0.7f, 0.7f, 1) };
    bool started;

    static PZCombatManager battle => PZCombatManager.instance!;

    /// <summary>Whether this enemy leaves anything.</summary>
    public static bool IsLeftBy(TaskStageMonsterProto enemy) => enemy.ItemId > 0 || enemy.PuzzlePieceDropped && enemy.PuzzlePieceMonsterId > 0;

    protected override void OnCreate()
    {
        prize.Components.Add(reward);
        box.Components.Add(crate);
        box.Children.Add(prize);
        Node.Children.Add(box);
    }

    protected override void OnEnable() => started = false;

    public void InitCrate(TaskStageMonsterProto enemy)
    {
        reward.SpriteName = PictureOf(enemy);
        Run(Bounce());
    }

    /// <summary>The item, or the piece of a Zindle, or the egg of a whole one.</summary>
    public static string PictureOf(TaskStageMonsterProto enemy)
    {
        if (enemy.ItemId > 0) return TQUtil.StripExtensions(TQDataManager.instance.Get<ItemProto>(enemy.ItemId)?.ImgName ?? "");
        var kind = TQDataManager.instance.Get<MonsterProto>(enemy.PuzzlePieceMonsterId);
        return kind is null ? "" : $"gacha{kind.Quality.ToString().ToLowerInvariant()}{(kind.NumPuzzlePieces > 1 ? "piece" : "ball")}";
    }

    IEnumerator<Wait> Bounce()
    {
        var (height, speed) = (startHeight, 0f);
        while (true)
        {
            speed += gravity * Time.Delta;
            height += speed * Time.Delta;
            if (height <= 0)
            {
                (height, speed) = (0, -speed * restitution);
                TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingDrop, Math.Min(1, speed / Loud));
                if (speed < bounceEnd) break;
            }
            box.Position = new(0, height, 0);
            yield return Wait.Frame;
        }
        box.Position = default;
    }

    /// <summary>The ground has moved under it; whoever stands in its way picks it up.</summary>
    public void Drift(Vector3 step)
    {
        if (started) return;
        Node.Position += step;
        if (Node.Position.X - battle.activePlayer.Node.Position.X < Reach) Collect();
    }

    public void Collect()
    {
        if (started) return;
        started = true;
        Run(CollectionAnimation());
    }

    IEnumerator<Wait> CollectionAnimation()
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectGems);
        var prizes = battle.View.Prizes;
        yield return Node.MoveTo(Node.Position + new Vector3(0, 60, 0), 0.15f).With(Ease.OutQuad);
        var goal = Node.Parent!.ToLocal(prizes.Chest.Node.WorldPosition);
        Node.ScaleTo(0.35f, 0.4f);
        yield return Node.MoveTo(goal, 0.4f).With(Ease.InQuad);
        EndOfAnimation();
    }

    void EndOfAnimation()
    {
        battle.View.crate = null;
        battle.View.Prizes.Count++;
        Forget();
    }

    /// <summary>It was picked up, or the battle was left before that.</summary>
    public void Forget()
    {
        StopRoutines();
        Node.Scale = Vector3.One;
        this.Pool();
    }
}
