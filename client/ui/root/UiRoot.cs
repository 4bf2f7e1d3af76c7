using Engine;

namespace Brindlecove;

/// <summary>
/// What every view shares: popups, banners and notices over everything, the gestures and the sound. It lies over all scenes, outlives
/// them, and is there as soon as somebody asks for it.
/// </summary>
public sealed class UiRoot : Component
{
    /// <summary>Above the views and the loading screen.</summary>
    const int Depth = 1000;

    static UiRoot? instance;

    public static UiRoot Instance => instance is { IsDestroyed: false } ? instance : Make();

    public required TQPopupManager Popups { get; init; }

    /// <summary>Where popups stand that have no other place.</summary>
    public required Node PopupLayer { get; init; }

    /// <summary>Over the popups, for what flies from one place to another.</summary>
    public required Node FlightLayer { get; init; }

    public required CoinFlight Coins { get; init; }

    /// <summary>Where what the town's manager shows at the start belongs.</summary>
    public required Node Center { get; init; }

    static UiRoot Make()
    {
        foreach (var (resource, code) in TQResourceManager.resourcesFontTags) TextPictures.Add(code, WalletPlace.IconOf(resource));
        var (popups, center, coins) = (new Panel { Name = "Popups" }, new Panel { Name = "Center" }, new CoinFlight());
        var flights = new Panel { Name = "Flights", Children = { coins } };
        instance = new UiRoot { Popups = new TQPopupManager(), PopupLayer = popups.Node, FlightLayer = flights.Node, Coins = coins, Center = center.Node };
        var root = new Panel
        {
            Name = "Interface", Depth = Depth,
            // Who hears of the back key first sees the popups as the key found them.
            Components = { instance, instance.Popups, new TQBackButtonHandler(), new TQUIManager(), new TCKControlManager(), new TQSoundManager(), new TQSpriteUtil() },
            Children = { CloudCurtain.Make(), TQMenuTopper.Make(), popups, flights, center, TQSwapableErrorPopup.Make(), TQSlideUp.Make(), TQScreenTransition.Make() },
        };
        Game.Root.Children.Add(root);
        return instance;
    }

    protected override void Listen() => Hear(ref UiInput.Clicked, PlayClick);

    protected override void OnStart() => Run(PrepareMessages());

    // The first message must come as quickly as all others.
    static IEnumerator<Wait> PrepareMessages()
    {
        var making = Background.Run(static () => TQGenericPopup.Template.Make(default));
        yield return Wait.Until(() => making.IsCompleted);
        making.Result.Pool();
    }

    static void PlayClick(Node node)
    {
        // Writing makes no noise, and the card of a turn has a sound of its own.
        if (!UiInput.IsClickable(node) || node.Get<InputField>() is not null || node.Get<PZTurnIcon>() is not null) return;
        var isAction = node.Get<TQTaskButton>() is not null || node.Get<PZDeployCard>() is not null;
        TQSoundManager.instance?.PlayOneShot(isAction ? TQSoundManager.generalClick : TQSoundManager.defaultButtonClick);
    }
}
