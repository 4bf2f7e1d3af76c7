/*
 * Picks tips at random and writes them into the Label on the same node, as long as the component
 * is enabled. Enabling starts a routine that draws a tip, waits refreshTime seconds and draws
 * again; disabling stops it. The routine has no end of its own, so the two hooks have to stay
 * paired. LoadingView attaches this component to its "Tip" label, whose text is empty until the
 * first draw.
 */
using Engine;

namespace Brindlecove;

/// <summary>Shows a tip, and after a while another one.</summary>
public sealed class TQHintLabel : Component
{
    /// <summary>Seconds for one tip.</summary>
    public int refreshTime = 5;

    /// <summary>
    /// Shared by all instances, and used directly as the pool when no social platform is available,
    /// so nothing may write to it at run time. A new tip needs only a new entry, since the draw
    /// goes by the array's length.
    /// </summary>
    static readonly string[] hints =
    [
        "Need more Cash? Upgrade your Cash Printers.",
        "Need more oil? Upgrade your Oil Drills.",
        "Click on the element tree in battle to see which elements prevail over others.",
        "Upgrade your Hospitals to heal your Heroes faster.",
        "Match 5 orbs in a line to create a rainbow power-up.",
        "Match 5 orbs in an L or T shape to create a grenade power-up.",
        "Combine a grenade and a rocket orb to activate a triple-powered rocket.",
        "Make sure your team is always equipped with 3 Heroes to defend against attackers.",
        "Remove obstacles to make room for new buildings in your base.",
        "Recruit Scientists from daily events and use them to evolve new Hero forms.",
        "Recruit Vizi Rers from daily events to get huge enhancement boosts.",
        "One of the 2 Heroes used to Evolve needs to be max level.",
        "Upgrade your Laboratory to speed up enhancing.",
        "Watch out for Baron Grumblewing. He's a bad apple.",
        "In Multiplayer battles, a defender's Hero always start at full health.",
        "Dark and Light Heroes are powerful against each other.",
        "Rock orbs are neutral.",
        "Fire, Earth, and Water elements work like Rock, Paper, Scissors.",
        "Upgrade or build more Hospitals to increase the number of Heroes you can heal in a single queue.",
        "Upgrade your Vaults and Silos to increase your max Cash and Oil.",
        "Enhancing and Evolving Heroes are important for crafting a strong team.",
        "Find all of a Hero pieces? See how long it will take to combine in your Team Center.",
        "Tap on the avatar icon in the upper left corner of a Hero's info page to make it your default avatar.",
        "Complete Mini Jobs from your Job Center to earn extra Cash, Oil, or even free Vizi Rers and Scientists.",
        "All Heroes are grouped into Common, Rare, Super, Ultra, and Epic.",
        "Upgrade your Residences to make room for more Heroes.",
        "Don't wanna sell your Heroes? Use them to enhance another!",
        "Always keep your Builder busy by upgrading your buildings.",
        "Check the Shop for new buildings after upgrading your Command Center.",
        "Speedups under 5 minutes are free.",
        "Upgrade your Job Center to increase the rewards given out by Mini Jobs.",
        "Upgrade your Team Center to increase the power limit of your team.",
        "Upgrade your Oil Drills and Cash Printers to keep the resources coming in fast.",
        "Fire Heroes deal extra damage to Earth Heroes.",
        "Earth Heroes deal extra damage to Water Heroes.",
        "Water Heroes deal extra damage to Fire Heroes.",
        "Use the same element when enhancing to get an XP boost.",
        "ABC.Always be catching (Heroes).",
        "Creating a Squad is easy...recruiting members for it is hard.",
        "Help your Squad and they'll help you back!",
        "Muting someone in chat lasts for 24 hours.",
        "Click on a player in chat to see their profile or send them a private message.",
        "Join a Squad to chat and play with others from around the world.",
        "Use the Grab machines to find exciting and powerful Heroes.",
        "Complete Achievements to earn free Purple Gems.",
        "Log in every day to earn a free Basic Grab!",
        "Tap on your avatar icon to see your profile.",
        "Every time you complete a stage on the Attack Map you earn a free spin in the Ultimate Grab.",
    ];

    /// <summary>
    /// Kept out of the array because it makes sense only where Platform.Social is available;
    /// UpdateTips appends it then.
    /// </summary>
    const string AboutFriends = "Hire Facebook friends as workers in your Residences to earn bonus slots.";

    /// <summary>
    /// Each enabling begins a fresh routine, so a label that comes back draws a new tip instead of
    /// resuming the old wait.
    /// </summary>
    protected override void OnEnable() => Run(UpdateTips());

    /// <summary>
    /// Without this the endless loop would outlive the disabling, and the next OnEnable would add a
    /// second one changing the same label.
    /// </summary>
    protected override void OnDisable() => StopRoutines();

    IEnumerator<Wait> UpdateTips()
    {
        var label = Node.Get<Label>()!;
        // Decided once per enabling: a platform that becomes available later counts only after the
        // component is enabled again. The spread builds a new array and leaves the shared one as
        // it is.
        string[] told = Platform.Social.IsAvailable ? [.. hints, AboutFriends] : hints;
        while (true)
        {
            // The upper bound is exclusive, so with 3 tips the index is 0, 1 or 2. Draws are
            // independent, and the same tip may come twice running.
            label.Text = told[Chance.Range(0, told.Length)];
            // The field is read anew in each round, so a changed refreshTime applies from the next
            // wait on.
            yield return Wait.Seconds(refreshTime);
        }
    }
}
