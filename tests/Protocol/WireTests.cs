/*
 * Pins down the wire format from two sides: the shape of the messages against the embedded
 * "wire.txt", and the exact bytes of a few small messages. The shape comes from WireTable, so a
 * changed name, number, type or order shows up as a differing line.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Tests.Protocol;

public class WireTests
{
    /// <summary>A server of any age must understand us: names, numbers and types stay as they are, in the order they have.</summary>
    [Fact]
    public void The_messages_are_those_of_the_table()
    {
        using var table = new StreamReader(typeof(WireTests).Assembly.GetManifestResourceStream("wire.txt")!);
        var expected = table.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var actual = WireTable.Lines().ToArray();
        // The two differences come first because they name the lines that are missing or new. They
        // compare as sets, so the last check is still needed for order and duplicates.
        Assert.Equal([], expected.Except(actual));
        Assert.Equal([], actual.Except(expected));
        Assert.Equal(expected, actual);
    }

    [Fact]
    public void An_envelope_carries_code_id_and_message_and_nothing_that_is_empty()
    {
        var id = Guid.Empty.ToString();
        var request = new LevelUpRequestProto { NextLevel = 300 }.ToByteString();
        var envelope = new EventProto { EventType = (int)EventProtocolRequest.CLevelUpEvent, EventUuid = id, EventBytes = request };
        // A tag is the field number times 8 plus the wire type: 0x08 is field 1 as a varint, 0x1A
        // and 0x22 are fields 3 and 4 with a length. The inner 0xAC 0x02 is 300, as 0x2C + 2 *
        // 128.
        Assert.Equal([0x08, 17, 0x1A, 36, .. id.Select(sign => (byte)sign), 0x22, 3, 0x10, 0xAC, 0x02], envelope.ToByteArray());
        envelope.EventBytes = new LevelUpRequestProto().ToByteString();
        Assert.Equal(2 + 2 + 36, envelope.CalculateSize());
    }

    [Fact]
    public void A_clan_without_a_name_is_not_the_same_as_no_clan()
    {
        var alone = SafeParser.Parse<MinimumUserProto>([]);
        // Field 3 with length 0: the clan is present but empty.
        var member = SafeParser.Parse<MinimumUserProto>([0x1A, 0x00]);
        Assert.Null(alone.Clan);
        Assert.Equal(new MinimumClanProto(), member.Clan);
        Assert.NotEqual(alone, member);
        Assert.Equal([0x1A, 0x00], member.ToByteArray());
    }
}
