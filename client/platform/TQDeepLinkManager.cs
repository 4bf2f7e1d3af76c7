/*
 * Turns the JSON of a notice, or the name of a screen, into one jump inside the game. The text
 * overload parses the JSON and passes its top-level entries to the dictionary overload, which
 * picks out viewName and additionalParam for HandleDeeplink. That switch presses a button of the
 * town, opens a shop tab or points at a building; a name that no case matches does nothing.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Com.Sorvik.Proto;
using Engine;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;
using Tab = Brindlecove.TQTriggerShopPopupButton.Button;

namespace Brindlecove;

/// <summary>Opens a place of the game by its name: for news that are tapped on the device, and for ways that lead out of a screen.</summary>
public sealed class TQDeepLinkManager : Component
{
    public const string
        GemShopView = "gemShopView", AttackView = "attackMapView", GachaView = "gachaView", BuildingView = "buildingsView", AchievementView = "achievementView", EventView = "eventView";

    public static TQDeepLinkManager? instance;

    /// <summary>Opens what the text names: <c>{"viewName": "gachaView", "additionalParam": "1"}</c> What makes no sense opens nothing.</summary>
    public void HandleNotification(string? notifData)
    {
        try
        {
            // Null or empty text becomes an empty object, whose missing viewName reads as "" and
            // matches no case; an array or a bare number is no JsonObject and stops here. A name
            // given twice makes JsonObject throw ArgumentException, which is why that is caught
            // too.
            if (JsonNode.Parse(notifData is { Length: > 0 } ? notifData : "{}") is JsonObject named) HandleNotification(named.ToDictionary(static part => part.Key, static part => (object?)part.Value));
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            TQUtil.Log($"No place is named by \"{notifData}\"");
        }
    }

    public void HandleNotification(IReadOnlyDictionary<string, object?>? notifDict)
    {
        if (notifDict is not null) HandleDeeplink(Text(notifDict, "viewName"), Text(notifDict, "additionalParam"), 0);
    }

    /// <param name="item">Which claw machine: "1" for the ultimate one; or the name of a building.</param>
    public void HandleDeeplink(string? screen, string? item, int button)
    {
        switch (screen)
        {
            case GemShopView: TQTriggerShopPopupButton.GotoShortCut(Tab.FUNDS); break;
            case AttackView: Click(TownHud.instance?.Battle); break;
            // The text "1" gives the ultimate machine; "2", other words and null fail the test and
            // give the basic one.
            case GachaView: OpenGrab(int.TryParse(item, out var number) && number == 1 ? BoosterPackType.Ultimate : BoosterPackType.Basic); break;
            case BuildingView: ShowBuilding(item ?? ""); break;
            case AchievementView: Click(TownHud.instance?.Goals); break;
            case EventView:
                if (TQMiniEventButton.instance is { IsRunning: true } events) events.OnMiniEventButtonTap();
                break;
        }
    }

    protected override void OnCreate() => instance ??= this;

    protected override void OnDestroy()
    {
        // OnCreate keeps the first component, so the end of a later one must not clear the field.
        if (instance == this) instance = null;
    }

    /// <summary>
    /// A missing key gives "", a value that is not text gives null: with {"viewName": "gachaView",
    /// "additionalParam": 1} the item is null, and the basic machine opens.
    /// </summary>
    static string? Text(IReadOnlyDictionary<string, object?> named, string key) => !named.TryGetValue(key, out var value) ? "" : value switch
    {
        string text => text,
        JsonValue json when json.TryGetValue<string>(out var text) => text,
        _ => null,
    };

    static void Click(Node? button)
    {
        if (button is { IsLive: true }) button.Get<Button>()!.OnClick?.Invoke();
    }

    static void OpenGrab(BoosterPackType type)
    {
        TQTriggerShopPopupButton.GotoShortCut(Tab.MONSTERS);
        if (TQDataManager.instance.GetAll<BoosterPackProto>().Values.FirstOrDefault(pack => pack.Type == type) is { } machine) TQGachaScreen.Instance.Open(machine);
    }

    static void ShowBuilding(string name)
    {
        // A live building in the town is pointed at; otherwise the shop tab opens, and the arrow
        // goes to the card with exactly this name, if there is one.
        if (TQBuildingManager.instance?.GetBuildingWithName(name) is { Node.IsLive: true } building)
        {
            TQBuildingManager.PointAt(building);
            return;
        }
        TQTriggerShopPopupButton.GotoShortCut(Tab.BUILDING);
        if (TQBuildingMenu.instance is { } menu && menu.cards.Find(card => card.building!.structInfo.Name == name) is { } card) menu.ShowArrowOnStruct(card.building!.structId);
    }
}
