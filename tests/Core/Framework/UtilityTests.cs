/*
 * Checks helpers that have little to do with each other: damage by element, loading the local
 * player, packing objects into bytes, digests, natural sorting and colours as text. The first two
 * work on shared state, namely Constants, the tutorial manager, the static data and TQWhiteboard,
 * which must be filled before the call. The others depend on their arguments alone.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Core.Framework;

public class UtilityTests : GameFixture
{
    public UtilityTests() => Constants.MonsterConstants = new() { ElementalStrength = 1.2f, ElementalWeakness = 0.8f };

    /// <summary>
    /// The defender comes first, so Fire hit by Water takes 1.2 times the damage and Water hit by
    /// Fire 0.8. An equal element is neutral for Fire but weak for Dark. In the tutorial the factor
    /// is 1 for every pair.
    /// </summary>
    [Theory]
    [InlineData(Element.Fire, Element.Water, 1.2f)]
    [InlineData(Element.Water, Element.Fire, 0.8f)]
    [InlineData(Element.Earth, Element.Fire, 1.2f)]
    [InlineData(Element.Fire, Element.Fire, 1)]
    [InlineData(Element.Dark, Element.Dark, 0.8f)]
    [InlineData(Element.Light, Element.Dark, 1.2f)]
    [InlineData(Element.Rock, Element.Fire, 1)]
    public void Elements_change_the_damage_except_in_the_tutorial(Element defender, Element attack, float factor)
    {
        Assert.Equal(factor, TQUtil.GetTypeDamageMultiplier(defender, attack));
        TQTutorialManager.instance!.inTutorial = true;
        Assert.Equal(1, TQUtil.GetTypeDamageMultiplier(defender, attack));
    }

    [Fact]
    public void The_player_who_is_loaded_is_the_one_who_plays()
    {
        // Must be loaded before the user: nextLevelInfo is looked up for the level after the
        // user's own, here 4 + 1 = 5.
        Load(new StaticDataProto { Slip = { new StaticUserLevelInfoProto { Level = 5, RequiredExperience = 70 } } });
        TQUtil.LoadLocalUser(new FullUserProto { UserUuid = "you", Level = 4 });
        // A null user is passed over and leaves the player from the line above in place.
        TQUtil.LoadLocalUser(null);
        Assert.Equal(("you", "you", 70), (TQWhiteboard.localMup!.UserUuid, TQWhiteboard.cityID, TQWhiteboard.nextLevelInfo!.RequiredExperience));
    }

    /// <summary>
    /// Holds what a serializer easily gets wrong: public fields, nested arrays, an infinite number,
    /// an object of its own type and a list that the constructor already fills.
    /// </summary>
    sealed class Battle
    {
        public int[][] gems = [[1, 2], [3, 4]];
        public List<string> turns = ["me", "you"];
        public float speed = float.PositiveInfinity;
        public Battle? earlier;
    }

    [Fact]
    public void Objects_come_back_from_their_bytes_and_other_bytes_throw()
    {
        var bytes = TQUtil.ZipObject(new Battle { earlier = new() { turns = [] } });
        var back = TQUtil.UnZipObject<Battle>(bytes)!;
        Assert.Equal([3, 4], back.gems[1]);
        Assert.Equal(["me", "you"], back.turns);
        // The list must replace the two entries that the initializer puts in; adding to them would
        // leave "me" and "you" here and double them in the outer object.
        Assert.Empty(back.earlier!.turns);
        Assert.Equal(float.PositiveInfinity, back.speed);
        // Cut or foreign bytes throw rather than give back null or a half-filled object, so
        // callers have to be ready for an exception.
        Assert.ThrowsAny<Exception>(() => TQUtil.UnZipObject<Battle>(bytes[..^20]));
        Assert.ThrowsAny<Exception>(() => TQUtil.UnZipObject<Battle>([1, 2, 3]));
    }

    [Fact]
    public void Digests()
    {
        Assert.Equal("", TQUtil.MdFiveSum([]));
        // Digests are lower-case hex with leading zeros kept, 32 digits for MD5 and 40 for SHA-1.
        // MdFiveSum takes bytes, SHA1Encode a text.
        Assert.Equal("0cc175b9c0f1b6a831c399e269772661", TQUtil.MdFiveSum("a"u8.ToArray()));
        Assert.Equal("a9993e364706816aba3e25717850c26c9cd0d89d", Talcor.Util.SHA1Encode("abc"));
    }

    /// <summary>
    /// The number decides, so 2 comes before 10 and a zero in front does not matter. A name without
    /// a number goes first, and what follows the number settles a tie, 2 before 2b. The largest
    /// number does not fit an int. The words before the number do not count, so "Level 3" equals
    /// "Stage 3".
    /// </summary>
    [Fact]
    public void Names_are_ordered_by_their_numbers()
    {
        string[] names = ["Item 10", "Item 2b", "Item 2", "none", "Item 99999999999", "Item 010b", "Item 0"];
        Assert.Equal(["none", "Item 0", "Item 2", "Item 2b", "Item 10", "Item 010b", "Item 99999999999"], names.Order(Comparer<string>.Create(TQNaturalSortObject.Compare)));
        Assert.Equal(0, TQNaturalSortObject.Compare("Level 3", "Stage 3"));
    }

    [Fact]
    public void Colours_as_texts()
    {
        // A channel is cut, not rounded: 0.5 * 255 is 127.5, which becomes 127 or 7F.
        Assert.Equal("[FF7F00]", TQColors.tagColorHexString(new Color(1, 0.5f, 0)));
        Assert.Equal("D36D00", TQColors.colorHexString(TQColors.oilTextColor));
        // Eight digits carry the opacity in the last two: 33 is 51, and 51 / 255 is 0.2. A text
        // that is not hex gives black instead of an exception.
        Assert.Equal(new Color(1, 0, 0, 0.2f), TQColors.ColorfromHex("FF000033"));
        Assert.Equal(Color.Black, TQColors.ColorfromHex("red?"));
    }
}
