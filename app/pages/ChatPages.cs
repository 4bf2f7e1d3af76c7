/*
 * Fills the chat with invented global, private and squad posts and opens it in one of its modes.
 * Make takes the town from SquadPages, hands all the posts to TQChatManager in one go, and adds
 * the town's controls. The popup is opened by an Opens component when the page starts, after the
 * posts are in. All times are counted back from a single reading of the clock, so their order and
 * distances are fixed.
 */
using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove.App;

/// <summary>The chat with made-up posts, without a server.</summary>
static class ChatPages
{
    /// <summary>
    /// The global posts pick from these by i % 4, so a fifth player would need that number changed
    /// too. The last name mixes a colour tag, an odd character and joined emoji to try the drawing
    /// of names.
    /// </summary>
    static readonly MinimumUserProto[] players =
    [
        new() { UserUuid = "mo", Name = "Maple Mo", AvatarMonsterId = 10 }, new() { UserUuid = "otis", Name = "Otis Oats", AvatarMonsterId = 33 },
        new() { UserUuid = "zoe", Name = "Zigzag Zoe", AvatarMonsterId = 14 }, new() { UserUuid = "odd", Name = "[ff0000]A (g) \ue0f0 😀👨‍👩‍👧", AvatarMonsterId = 21 },
    ];

    /// <summary>
    /// There must be at least as many texts as players, since private and squad posts take words[i]
    /// by the player's index. With eight texts and four players, a global text always falls to the
    /// same player, unless Post puts in the local one.
    /// </summary>
    static readonly string[] words =
    [
        "Who took my left sock? Again?", "It joined the squad. It is a leader now.", "Has anybody seen a goat? It answers to Kevin. It does not come, but it answers.", "Yes.",
        "[ff0000]Not red[-], no gem (g), nothing here \ue0f0, but 😀👨‍👩‍👧 and ❤", "مرحبا يا أصدقائي، هل رأى أحد جوربي الأيسر؟", "Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaftsvorsitzender",
        "I have read the whole manual now. Twice. It is about a different machine, but it was very well written and I cried at the end, when the toaster finally came home to its family after all those years.",
    ];

    [Page("Chat", 0)]
    [Page("ChatSquad", 1)]
    [Page("ChatPrivate", 2)]
    public static Node Make(int mode)
    {
        var town = SquadPages.Make();
        var (chat, now) = (TQChatManager.instance!, TQUtil.timeNowMillis);
        // Global posts run from oldest to newest, 45 seconds apart: the first is 12.5 hours old,
        // the last 45 seconds. Squad posts are 5 to 2 minutes old, while private ones go the other
        // way, from now back to 45 minutes.
        chat.Init(new()
        {
            GlobalChats = { Enumerable.Range(0, 1000).Select(i => Post(players[i % 4], words[i % words.Length], now - (1000 - i) * 45_000L)) },
            Pcpp = { players.Select((player, i) => new PrivateChatPostProto { Poster = player, Recipient = TQWhiteboard.localMup, TimeOfPost = now - i * 900_000, Content = words[i] }) },
            ClanChats = { players.Select((player, i) => Post(player, words[i], now - (5 - i) * 60_000L)) },
            ClanData = new()
            {
                ClanAvengings = { new PvpClanAvengeProto { ClanAvengeUuid = "call", Defender = players[0], Attacker = new() { Name = "Baron von Cheese", AvatarMonsterId = 30, Strength = 12_345 }, AvengeRequestTime = now - 40_000 } },
            },
            StartupConstants = new() { AdminChatUserProto = new() { UserUuid = "admin", Name = "Fleecewell", AvatarMonsterId = 5 } },
        });
        town.Children.Add(new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TownHud.Make(), TQTaskBar.Make() } }.Node);
        // The cast makes mode 0, 1 or 2 from the Page attributes a ChatMode, so those numbers must
        // follow the enum.
        town.Components.Add(new Opens(() => chat.chatPopup.Init((ChatMode)mode)));
        return town;

        // Now and then the local player is the sender. Global times are 45,000 ms apart, which
        // leaves 4 when divided by 7, so exactly one in any seven posts in a row is the player's
        // own.
        GroupChatMessageProto Post(MinimumUserProto player, string text, long time) => new() { Sender = time % 7 == 0 ? TQWhiteboard.localMup : player, Content = text, TimeOfChat = time };
    }

    sealed class Opens(Action open) : Component
    {
        protected override void OnStart() => open();
    }
}
