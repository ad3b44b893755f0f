/*
 * Checks that room values come back from ValueCodec unchanged, that unsupported ones are refused
 * while writing, and that damaged bytes are read with little memory. Sendable supplies the samples
 * for both the round trip and the damage test. The class is its own player directory, which the
 * reader needs to turn numbers into players.
 */
using Korvanth.Rooms;
using Korvanth.Rooms.Wire;

namespace Rooms.Tests;

public sealed class ValueTests : IPlayerDirectory
{
    /// <summary>
    /// The underlying type is byte, so a member can be stored as a plain byte and cast back.
    /// </summary>
    private enum Team : byte
    {
        None,
        Ct = 2,
    }

    /// <summary>
    /// Makes a player for any number, so that damaged bytes with a strange number can be read too.
    /// </summary>
    PhotonPlayer? IPlayerDirectory.PlayerOf(int number) => new(false, number, null);

    public static TheoryData<object?> Sendable =>
        [
            null,
            true,
            (byte)7,
            (short)-7,
            7,
            0.1f,
            0.1,
            "Привет \"•\"",
            "",
            new Vector3(1, 2, 3),
            new Quaternion(1, 2, 3, 4),
            new byte[] { 1, 2 },
            Array.Empty<byte>(),
            new short[] { -1 },
            new[] { int.MaxValue, int.MinValue },
            new[] { "a", null, "" },
            new object?[] { 1, null, new object?[] { "deep" } },
            new PhotonPlayer(false, 12, null),
            new Hashtable
            {
                [(byte)7] = "byte",
                [7] = "int",
                ["7"] = new Hashtable { ["x"] = 1f },
            },
        ];

    [Theory, MemberData(nameof(Sendable))]
    public void Values_keep_their_exact_type(object? value)
    {
        var back = RoundTrip(value);

        // The types are compared separately, so that a 7 sent as a byte may not return as an int.
        // For null both sides are null.
        Assert.Equal(value?.GetType(), back?.GetType());
        Assert.True(RoomValue.Equals(value, back), $"{RoomValue.Describe(value)} came back as {RoomValue.Describe(back)}");
    }

    [Fact]
    public void Tables_keep_the_order_and_types_of_their_keys()
    {
        var table = new Hashtable
        {
            ["z"] = Team.Ct,
            [Team.Ct] = new[] { Team.Ct },
            ["a"] = new object[] { Team.Ct },
        };
        // Adds the keys 0 to 19 and then removes one from the middle of the table, which must not
        // disturb the order of the others.
        for (var i = 0; i < 20; i++)
            table[i] = i;
        table.Remove(0);

        Assert.Equal("z", table.Keys.First());
        // The enum was turned into a byte when it was stored. The cast below works because
        // unboxing a byte to an enum based on byte is allowed.
        Assert.Equal((byte)2, Assert.IsType<byte>(table["z"]));
        Assert.Equal(Team.Ct, (Team)table["z"]!);
        // The key Team.Ct is found as the byte 2, and its array has become a byte array.
        Assert.IsType<byte[]>(table[(byte)2]);
        Assert.Equal(19, table[19]);
        var back = (Hashtable)RoundTrip(table)!;
        Assert.Equal(table.Keys, back.Keys);
        Assert.True(RoomValue.Equals(table, back));
    }

    [Fact]
    public void Unsupported_types_fail_at_the_sender()
    {
        var writer = new ByteWriter();
        var unknown = Assert.Throws<ArgumentException>(() => ValueCodec.WriteTable(writer, new() { ["when"] = DateTime.Now }));
        Assert.Contains("when", unknown.Message);

        var deep = new Hashtable();
        // Ten turns wrap the empty table into 11 levels, which is deeper than the writer accepts.
        for (var i = 0; i < 10; i++)
            deep = new() { ["in"] = deep };
        Assert.Throws<ArgumentException>(() => ValueCodec.WriteTable(writer, deep));
    }

    [Fact]
    public void Accepted_values_can_be_read_with_little_memory()
    {
        var dice = new Random(1);
        var samples = ((IEnumerable<object?[]>)Sendable).Select(row => row[0]).ToArray();
        for (var round = 0; round < 200_000; round++)
        {
            var writer = new ByteWriter();
            ValueCodec.Write(writer, samples[dice.Next(samples.Length)], "sample");
            var bytes = writer.Written.ToArray();
            // Replaces 0 to 3 bytes, and the cut below keeps anything from no byte to all of them.
            for (var flips = dice.Next(4); flips > 0; flips--)
                bytes[dice.Next(bytes.Length)] = (byte)dice.Next(256);
            bytes = bytes[..dice.Next(bytes.Length + 1)];

            var check = new ByteReader(bytes);
            ValueCodec.Skip(ref check);
            var read = new ByteReader(bytes);
            ValueCodec.Read(ref read, this);

            // Skip must judge the bytes exactly as Read does and stop at the same place, or a
            // value that was only skipped could fail later when it is read.
            Assert.Equal(check.Failed, read.Failed);
            Assert.Equal(check.Left, read.Left);
            // A garbage collection makes the measurement wrong, so a large value must occur twice.
            var limit = 32 * bytes.Length + 600;
            // For 10 bytes the limit is 32 * 10 + 600 = 920. The second measurement is made only
            // if the first is over it.
            Assert.True(Allocated(bytes) <= limit || Allocated(bytes) <= limit, $"{bytes.Length} bytes made more than {limit}");
        }
    }

    /// <summary>
    /// Counts only what the current thread allocates, so tests on other threads do not matter. The
    /// reader is made within the measured span.
    /// </summary>
    private long Allocated(byte[] bytes)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        var reader = new ByteReader(bytes);
        ValueCodec.Read(ref reader, this);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>
    /// Besides returning the value, it demands that the reader used up every written byte.
    /// </summary>
    private object? RoundTrip(object? value)
    {
        var writer = new ByteWriter();
        ValueCodec.Write(writer, value, "test");
        var reader = new ByteReader(writer.Written);
        var back = ValueCodec.Read(ref reader, this);
        Assert.False(reader.Failed);
        Assert.True(reader.AtEnd);
        return back;
    }
}
