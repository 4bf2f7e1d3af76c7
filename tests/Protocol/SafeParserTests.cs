/*
 * Checks that SafeParser turns any bytes into either a message or an UnreadableMessageException
 * that names the message type. The tests feed it messages cut short, hostile by design and damaged
 * at random, all built here by hand or from the Startup sample. One more test checks that unknown
 * fields are gone from the result, even when it is written out again or cloned.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Tests.Protocol;

public class SafeParserTests
{
    /// <summary>
    /// Mixes nested messages, repeated numbers, text and floats, so that random damage can strike
    /// many kinds of field.
    /// </summary>
    static readonly StartupResponseProto Startup = new()
    {
        ServerTimeMillis = 1,
        Sender = new FullUserProto { UserUuid = "u1", Name = "Al", Clan = new MinimumClanProto { Name = "Reds" }, SalesValue = 1.5f },
        RedeemedQuestIds = { 1, 300, -1 },
        StaticDataStuffProto = new StaticDataProto { Skills = { new SkillProto { SkillId = 1, Properties = { new SkillPropertyProto { Name = "DAMAGE", SkillValue = 0.25f } } } } },
        StartupConstants = new() { BoosterPackConstantProto = new() { PurchaseAmountRequired = 9 } },
    };

    [Fact]
    public void Bytes_that_end_too_early_are_no_message()
    {
        // Only Sender is set, so the whole message is one field and every cut falls inside it.
        // With a second field, a cut between the two would leave a valid, shorter message. Length
        // 0 is left out for the same reason: no bytes are a valid empty message.
        var whole = new StartupResponseProto { Sender = Startup.Sender }.ToByteArray();
        for (var length = 1; length < whole.Length; length++)
        {
            var error = Assert.Throws<UnreadableMessageException>(() => SafeParser.Parse<StartupResponseProto>(whole.AsSpan(0, length)));
            Assert.Contains(nameof(StartupResponseProto), error.Message);
        }
    }

    [Fact]
    public void Hostile_bytes_are_an_error_that_names_the_message()
    {
        // The two nested cases matter most: a parser that follows them without a limit runs out of
        // stack, which .NET cannot catch, and the whole test run would end. MaxBytes + 1 is the
        // smallest size over the limit.
        var hostile = new Dictionary<string, byte[]>
        {
            ["too many bytes"] = new byte[SafeParser.MaxBytes + 1],
            ["a prize in a prize, and so on"] = Nested(5_000),
            ["groups in groups"] = [.. Enumerable.Repeat((byte)0x7B, 1_000_000)],
            ["a length beyond all bytes"] = [0x2A, 0xFF, 0xFF, 0xFF, 0xFF, 0x07],
            ["a negative length"] = [0x2A, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0x01],
            ["a number without end"] = [0x08, .. Enumerable.Repeat((byte)0xFF, 20)],
            ["field zero"] = [0x00, 0x00],
        };
        foreach (var (what, bytes) in hostile)
        {
            var error = Record.Exception(() => SafeParser.Parse<RewardProto>(bytes));
            Assert.True(error is UnreadableMessageException && error.Message.StartsWith(nameof(RewardProto)), $"{what}: {error}");
        }
    }

    [Fact]
    public void Damaged_bytes_give_a_message_or_that_error_and_nothing_else()
    {
        // The fixed seed repeats the same damage on each run, so a failure can be looked at again.
        var chance = new Random(7);
        var whole = Startup.ToByteArray();
        for (var round = 0; round < 20_000; round++)
        {
            // Each round damages a fresh copy, or the hits would pile up over the rounds. Next
            // leaves out its upper bound, so there are one to three hits.
            var damaged = (byte[])whole.Clone();
            for (var hits = chance.Next(1, 4); hits > 0; hits--) damaged[chance.Next(damaged.Length)] = (byte)chance.Next(256);
            // Damage may still give a readable message, so both outcomes pass. Any other exception
            // gets through the catch and fails the test.
            try { SafeParser.Parse<StartupResponseProto>(damaged); }
            catch (UnreadableMessageException) { }
        }
    }

    [Fact]
    public void What_the_protocol_does_not_know_is_dropped_at_every_depth()
    {
        // Field 56 of the response, field 63 of the player, field 3 of the clan, and the player's name with the type of a number.
        byte[] clan = [0x0A, 2, (byte)'c', (byte)'7', 0x18, 9];
        // A tag is the field number times 8 plus the wire type, in groups of seven bits with the
        // lowest first: 0xFA 0x03 is 122 + 3 * 128 = 506, or 63 * 8 + 2. The lengths fit in a
        // single byte because they are below 128.
        byte[] sender = [0xFA, 0x03, 1, 5, 0x10, 1, 0xCA, 0x01, (byte)clan.Length, .. clan];
        var read = SafeParser.Parse<StartupResponseProto>([0xC0, 0x03, 1, 0x12, (byte)sender.Length, .. sender]);
        var known = new StartupResponseProto { Sender = new FullUserProto { Clan = new MinimumClanProto { ClanUuid = "c7" } } };
        Assert.Equal(known, read);
        // Unknown fields that were kept would be written out again, so the bytes show that none is
        // left, neither in the message nor in its clone.
        Assert.Equal(known.ToByteArray(), read.ToByteArray());
        Assert.Equal(known.ToByteArray(), read.Clone().ToByteArray());
    }

    /// <summary>
    /// Wraps from the inside out: each pass puts the bytes so far into the ActualReward field of a
    /// new outer message. A loop needs no deep stack to build what is meant to strain the parser's.
    /// </summary>
    static byte[] Nested(int depth)
    {
        var bytes = ByteString.Empty;
        using var stream = new MemoryStream();
        for (; depth > 0; depth--)
        {
            stream.SetLength(0);
            using (var output = new CodedOutputStream(stream, leaveOpen: true))
            {
                output.WriteTag(RewardProto.ActualRewardFieldNumber, WireFormat.WireType.LengthDelimited);
                output.WriteBytes(bytes);
            }
            // Must come after the inner using, whose end flushes the output into the stream.
            // GetBuffer returns the whole buffer, which can be longer than what was written, so
            // Length marks the end.
            bytes = ByteString.CopyFrom(stream.GetBuffer(), 0, (int)stream.Length);
        }
        return bytes.ToByteArray();
    }
}
