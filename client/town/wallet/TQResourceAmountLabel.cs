using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Counts the number on its label up or down to what the wallet holds.</summary>
public sealed class TQResourceAmountLabel : Component, IUpdate, IClick
{
    public ResourceType resource;

    /// <summary>A change is counted out in 1 / time seconds, whatever its size.</summary>
    public float time = 1;

    Label? label;
    // More than a float holds exactly.
    double speed = 1000, target, current;
    bool needsToBeSet = true;

    void SetAmount(double amount)
    {
        current = amount;
        label?.Text = TQUtil.CommafyNumber((int)amount);
    }

    /// <summary>Shows at once what there is.</summary>
    public void Fill() => SetAmount(Seen(TQResourceManager.resources[resource]));

    int Seen(int amount) => Math.Max(0, amount - (TQDailyLoginManager.Instance?.GetUnseen(resource) ?? 0));

    /// <summary>Offers to fill the storages up, or more tokens. Gems are to be had in the shop, also for whoever looks at the tokens' prices.</summary>
    public void OnClick()
    {
        var isStored = resource is ResourceType.Cash or ResourceType.Oil;
        if (resource == ResourceType.Gems || !isStored && TQItemSelectionPopup.Instance.Node.IsLive) TQResourceManager.instance?.EnterShop(TQWhiteboard.currSceneType);
        else TQItemSelectionPopup.Instance.Init(resource, 0, fillToMax: isStored);
    }

    protected override void OnCreate() => label = Node.Get<Label>();

    protected override void Listen() => Hear(ref TQActionManager.UI.OnChangeResource[resource], OnChangeResource);

    protected override void OnEnable() => OnChangeResource(TQResourceManager.resources[resource]);

    void IUpdate.Update()
    {
        // What a battle has brought is counted where the player can see it.
        if (CloudCurtain.IsClosed) return;
        if (current != target)
        {
            var next = current + speed * Time.Delta;
            SetAmount(speed > 0 ? Math.Min(target, next) : Math.Max(target, next));
        }
        else if (needsToBeSet)
        {
            SetAmount(target);
            needsToBeSet = false;
        }
    }

    void OnChangeResource(int amount)
    {
        target = Seen(amount);
        speed = (target - current) * time;
        needsToBeSet = true;
    }
}
