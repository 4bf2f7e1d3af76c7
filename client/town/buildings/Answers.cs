/*
 * Gives a tapped obstacle its reaction: Give looks up the picture's name in Of and plays whichever
 * of burst, sound and words it finds there.
 */
using Engine;

namespace Brindlecove;

/// <summary>What trees, puddles and gnomes answer when they are tapped.</summary>
static class Answers
{
    /// <summary>
    /// Order matters: static fields are set from top to bottom, so leaves and crumbs must stand
    /// before the variants copied from them. Sparks keep the spread of crumbs, but their negative
    /// gravity pulls the other way.
    /// </summary>
    static readonly Effect
        leaves = new("leaf")
        {
            Count = 9, Gravity = 70, Drag = 1.5f, Speed = new(60, 170), Directions = new(20, 160), Life = new(1, 1.5f), Sizes = new(0.8f, 1.2f), Spin = 160, Spread = 30,
        },
        needles = leaves with { Pictures = ["pineneedle"] },
        drops = new("spray", "waterparticle") { Count = 9, Gravity = 520, Speed = new(140, 240), Directions = new(50, 130), Life = new(0.4f, 0.7f), Sizes = new(0.4f, 0.8f) },
        crumbs = new("rockparticle") { Count = 5, Gravity = 600, Speed = new(120, 200), Directions = new(40, 140), Life = new(0.4f, 0.6f), Sizes = new(0.25f, 0.4f) },
        sparks = crumbs with { Pictures = ["fireparticle"], Gravity = -40 };

    /// <param name="thing">An obstacle; its picture tells what it is.</param>
    public static void Give(TQBuilding thing)
    {
        // The building must have an obstacle. A null effect or an empty string skips that part, so
        // "gnome" only speaks.
        var (effect, sound, words) = Of(thing.obstacle!.obstacle.ImgName);
        if (effect is not null) TownEffects.Burst(thing, effect, height: 0.6f);
        if (sound.Length > 0) TQSoundManager.instance?.PlayOneShot(sound);
        if (words.Length > 0) TownEffects.Words(thing, words, Styles.White(64));
    }

    /// <summary>
    /// Names must match exactly, including case; any other picture gives no reaction.
    /// </summary>
    static (Effect? Effect, string Sound, string Words) Of(string picture) => picture switch
    {
        "tree" or "bush" => (leaves, TQSoundManager.rustle, ""),
        "pine" => (needles, TQSoundManager.rustle, ""),
        "puddle" => (drops, TQSoundManager.quack, ""),
        "rock" or "stump" => (crumbs, "", ""),
        "meteorite" => (sparks, "", ""),
        "gnome" => (null, "", "No."),
        "pumpkin" => (null, "", "Earlier!"),
        _ => (null, "", ""),
    };
}
