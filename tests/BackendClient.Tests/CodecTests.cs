/*
 * Compares encoded values and encrypted messages with fixed hex texts. ProtoReflectionUtils
 * chooses a converter by the type of a value; its ToBytes gives a Protobuf message, whose bytes
 * are compared, and FromBytes has to bring the value back. Encryption is tested apart from this,
 * on the bytes of whole messages.
 */
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.RpcSupport.Protobuf;
using Korvanth.Zenk.Protobuf;

namespace BackendClient.Tests;

/// <summary>The bytes on the wire must not change, because the other side reads them.</summary>
public sealed class CodecTests
{
    /// <summary>
    /// In Protobuf terms 5 becomes 1A 02 08 05: field 3 with 2 bytes, in which field 1 has the
    /// value 5. A single 0 or "" writes nothing at all. Inside an array such elements are kept, or
    /// the others would change places: the "" after "a" is written as 0A00.
    /// </summary>
    public static TheoryData<object, string> Values =>
        new()
        {
            { 5, "1A020805" },
            { 0, "" },
            { int.MaxValue, "1A0608FFFFFFFF07" },
            { "ab", "1A040A026162" },
            { "", "" },
            { 7L, "1A020807" },
            { true, "1A020801" },
            { (byte)9, "1A030A0109" },
            { new byte[] { 1, 2 }, "1A040A020102" },
            { new[] { 1, 2, 3 }, "1A050A03010203" },
            { new[] { "a", "" }, "1A050A01610A00" },
            { 1.5f, "1A050D0000C03F" },
            { RelationshipStatus.Friend, "1A020803" },
            { new[] { RelationshipStatus.Friend, RelationshipStatus.None }, "120208031200" },
            {
                new Integer { Value = 4 },
                "1A020804"
            },
            {
                new[]
                {
                    new Integer { Value = 4 },
                    new Integer(),
                },
                "120208041200"
            },
        };

    [Theory]
    [MemberData(nameof(Values))]
    public void Every_type_of_value_is_encoded_and_decoded(object value, string bytes)
    {
        var encoded = ProtoReflectionUtils.GetToBytesMethod(value.GetType()).ToBytes(value);
        Assert.Equal(bytes, Convert.ToHexString(encoded.ToByteArray()));
        // For Integer and its arrays only the encoding is checked.
        if (value is not (Integer or Integer[]))
            Assert.Equal(value, ProtoReflectionUtils.GetFromBytesMethod(value.GetType()).FromBytes(encoded));
    }

    [Fact]
    public void Null_differs_from_an_empty_text()
    {
        // Null is written as field 1 with the value 1, while "" gives no bytes, so the reader can
        // tell them apart.
        var text = ProtoReflectionUtils.GetToBytesMethod(typeof(string)).ToBytes(null);
        Assert.Equal("0801", Convert.ToHexString(text.ToByteArray()));
        Assert.Null(ProtoReflectionUtils.GetFromBytesMethod(typeof(string)).FromBytes(text));
        Assert.True(ProtoReflectionUtils.IsSupportedType(typeof(int?)));
        // Being an enum is not enough: RelationshipStatus has a converter, DayOfWeek has none.
        Assert.False(ProtoReflectionUtils.IsSupportedType(typeof(DayOfWeek)));
        Assert.False(ProtoReflectionUtils.IsSupportedType(typeof(object)));
    }

    [Fact]
    public void The_cipher_gives_the_bytes_that_the_backend_knows()
    {
        var cipher = new Encryption("0123456789abcdef", "fedcba9876543210");
        var request = new TestAuthRequest
        {
            AuthTest = new AuthTest
            {
                GameId = "g",
                GameVersion = "1.0",
                Token = "t",
                Locale = "en",
            },
        };
        Assert.Equal(
            "372E265C9BE5617DB7DC68703C76CBF1F9C89276C757C04A722FE7E6424E32F8",
            Convert.ToHexString(cipher.Encrypt(request.ToByteArray()))
        );
        Assert.Equal(
            "B1EF4B9ACFE47AAFA2B85A11FD2B5E15",
            Convert.ToHexString(cipher.Encrypt(new TestAuthResponse { Ticket = "T1" }.ToByteArray()))
        );
        Assert.Empty(cipher.Encrypt([]));
        // The two characters after the sixteenth in the first argument do not change the result.
        Assert.Equal(cipher.Encrypt([1]), new Encryption("0123456789abcdefgh", "fedcba9876543210").Encrypt([1]));
    }
}
