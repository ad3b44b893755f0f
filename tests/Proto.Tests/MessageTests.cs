/*
 * Pins down how the protobuf messages are written and read. A table pairs messages with their
 * exact bytes, and further tests cover unknown fields, unnamed enumeration values and the
 * comparison of floats.
 */
using Google.Protobuf;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Proto.Tests;

/// <summary>The bytes on the wire must not change, because the other side reads them.</summary>
public class MessageTests
{
    /// <summary>
    /// Each row is a message and its bytes in hexadecimal. In the second, 08 66 is field 1 with
    /// 102, and 1D opens field 3 with 1.5 as a little-endian float. Negative zero is left out like
    /// zero, an empty inner message is still written with length 0, and -1 takes ten bytes because
    /// it is extended to 64 bits.
    /// </summary>
    public static TheoryData<IMessage, string> Bytes =>
        new()
        {
            {
                new CurrencyAmount { Value = -0.0f },
                ""
            },
            {
                new CurrencyAmount { CurrencyId = 102, Value = 1.5f },
                "08661D0000C03F"
            },
            {
                new PlayerStatus { PlayInGame = new PlayInGame() },
                "1200"
            },
            {
                new ClanMemberRole { Permissions = { ClanMemberRolePermission.ChangeClanSettings, ClanMemberRolePermission.InviteMember } },
                "2A020002"
            },
            {
                new Dictionary { Content = { ["k"] = "v" } },
                "0A060A016B120176"
            },
            {
                new Offset { Offset_ = -1 },
                "08FFFFFFFFFFFFFFFFFF01"
            },
        };

    [Theory]
    [MemberData(nameof(Bytes))]
    public void Values_are_encoded_and_decoded(IMessage message, string bytes)
    {
        // Compared with fixed text, because a writer and a reader that changed together would
        // still pass the round trip below.
        Assert.Equal(bytes, Convert.ToHexString(message.ToByteArray()));
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(message.ToByteArray()));
    }

    [Fact]
    public void Unknown_fields_are_dropped()
    {
        // Field 9 is unknown, and field 1 is a number instead of a text.
        byte[] bytes = [.. new Handshake { Ticket = "t" }.ToByteArray(), 0x48, 0x05, 0x08, 0x07];
        var merged = new Handshake();
        merged.MergeFrom(bytes);

        // Comparing the bytes written again shows that nothing unknown is carried along, whether
        // the parser or MergeFrom has read it.
        Assert.Equal(new Handshake { Ticket = "t" }.ToByteArray(), Handshake.Parser.ParseFrom(bytes).ToByteArray());
        Assert.Equal(new Handshake { Ticket = "t" }.ToByteArray(), merged.ToByteArray());
    }

    [Fact]
    public void Unknown_numbers_of_enumerations_are_kept()
    {
        var status = PlayerStatus.Parser.ParseFrom(new PlayerStatus { OnlineStatus = (OnlineStatus)42 }.ToByteArray());
        Assert.Equal((OnlineStatus)42, status.OnlineStatus);
    }

    [Fact]
    public void Amounts_are_compared_as_numbers()
    {
        var odd = new CurrencyAmount { Value = float.NaN };
        // The same reference is equal even with NaN, but a clone is compared by value, and NaN
        // differs from itself. The two zeros are equal, so their hash codes have to match as well.
        Assert.True(odd.Equals(odd));
        Assert.False(odd.Equals(odd.Clone()));
        Assert.Equal(new CurrencyAmount { Value = 0.0f }, new CurrencyAmount { Value = -0.0f });
        Assert.Equal(new CurrencyAmount { Value = 0.0f }.GetHashCode(), new CurrencyAmount { Value = -0.0f }.GetHashCode());
    }
}
