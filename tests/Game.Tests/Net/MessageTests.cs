/*
 * Pins down the bytes of network messages and the rounding of their values. Most checks write a
 * value through Hex and compare it with fixed text, then read those bytes back. Others feed in
 * short or unusual bytes and expect a certain result or exception. The later tests cover
 * SampleHistory and the aim message that carries one, where writing the message also empties its
 * samples.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Net;

/// <summary>Messages reach other clients, so their bytes are fixed.</summary>
public sealed class MessageTests
{
    /// <summary>
    /// Gives two upper-case characters per byte without separators, so expected texts can be joined
    /// from the parts of a message.
    /// </summary>
    private static string Hex(Action<NetWriter> write)
    {
        var writer = new NetWriter();
        write(writer);
        return Convert.ToHexString(writer.ToArray());
    }

    /// <summary>
    /// The first byte tells the length. Up to 240 it is the value itself. Up to 2287 the rest above
    /// 240 is split: 2287 - 240 = 2047 = 7 * 256 + 255, so F1 + 7 = F8, then FF. After F9 come two
    /// bytes of the value less 2288, high byte first: 67823 - 2288 = FFFF. After FA and FB the
    /// plain value follows in three or four bytes, low byte first.
    /// </summary>
    [Theory]
    [InlineData(0, "00")]
    [InlineData(240, "F0")]
    [InlineData(241, "F101")]
    [InlineData(2287, "F8FF")]
    [InlineData(2288, "F90000")]
    [InlineData(67823, "F9FFFF")]
    [InlineData(67824, "FAF00801")]
    [InlineData(16777216, "FB00000001")]
    [InlineData(-1, "FBFFFFFFFF")]
    public void Numbers_are_packed_into_few_bytes(int value, string bytes)
    {
        Assert.Equal(bytes, Hex(writer => writer.WritePacked(value)));
        // ReadPacked returns an unsigned number. The cast turns 4294967295 back into -1.
        Assert.Equal(value, (int)new NetReader(Convert.FromHexString(bytes)).ReadPacked());
    }

    [Fact]
    public void Unusual_bytes_are_still_read_the_same_way()
    {
        // FC is read with four bytes after it, low byte first: 0x04030201 = 67305985.
        Assert.Equal(67305985u, new NetReader([0xFC, 1, 2, 3, 4]).ReadPacked());
        Assert.False(new NetReader([2]).ReadBool());
        // Null has no mark of its own. It is written as length 0, so an array that was null is
        // read as an empty one.
        Assert.Equal("0000", Hex(writer => writer.Write((string?)null)));
        Assert.Equal("0000", Hex(writer => GeneratedNetworkCode.WriteArrayInt32(writer, null)));
        Assert.Empty(GeneratedNetworkCode.ReadArrayInt32(new NetReader([0, 0])));
        // The count FF FF promises 65535 vectors, but a single byte is left, so reading must end
        // with an exception.
        Assert.Throws<IndexOutOfRangeException>(() => GeneratedNetworkCode.ReadArrayVector3(new NetReader([255, 255, 0])));
        Assert.Throws<IndexOutOfRangeException>(() => new NetWriter().Write(new string('x', 32768)));
        // 00 80 is a length of 32768 with the low byte first, the same length that the writer
        // refuses above.
        Assert.Throws<IndexOutOfRangeException>(() => new NetReader([0, 0x80, 1]).ReadString());
    }

    [Fact]
    public void Combat_messages_keep_their_format()
    {
        var stab = new NetworkMessage
        {
            direction = new(0, 0, 1),
            weaponId = WeaponId.Knife,
            playerId = 7,
            hits =
            [
                new BulletHitData
                {
                    damage = 240,
                    bone = BipedBone.Spine1,
                    penetrated = true,
                },
            ],
        };
        var bytes = stab.ToBytes();
        Assert.Equal(73, bytes.Length);
        // The slice skips the first 24 bytes. 07 is the packed playerId, and 0100 at its end is
        // the two-byte count of hits. The one hit takes the remaining 38 of the 73 bytes.
        Assert.Equal("46000000" + "07" + "00000000" + "0100", Convert.ToHexString(bytes[24..35]));
        var back = NetMessage.FromBytes<NetworkMessage>(bytes);
        Assert.Equal(
            (WeaponId.Knife, 240, BipedBone.Spine1, true),
            (back.weaponId, back.GetFirst().damage, back.GetFirst().bone, back.GetFirst().penetrated)
        );

        // If the last byte is missing, the values before it are still read.
        var cut = new NetworkMessage();
        Assert.Throws<IndexOutOfRangeException>(() => cut.Deserialize(new NetReader(bytes[..^1])));
        Assert.Equal(7, cut.playerId);

        // 00002040 is 2.5f with the low byte first.
        Assert.Equal("01" + "00002040" + "0000", Hex(new SyncShotData { kind = SyncShotData.Stopped, time = 2.5f }.Serialize));
        Assert.Equal(
            46,
            new SingleShotData { recoil = new() }
                .ToBytes()
                .Length
        );
        // 0200 is the count of ids, 05 is the first id, and F13C is 300, as 300 - 240 = 60 = 3C.
        // The second 0200 counts the positions.
        Assert.StartsWith(
            "020005F13C0200",
            Hex(new GrenadeDetonationData { grenadeIds = [5, 300], positions = [default, default] }.Serialize)
        );
        Assert.Equal("0000000000FBFFFFFFFF0000", Hex(new WeaponryControllerCmd { weaponCmd = new() }.Serialize));
        // Unlike an array, weaponCmd must be set: null is not written as something empty but
        // throws.
        Assert.Throws<NullReferenceException>(() => new WeaponryControllerCmd().ToBytes());
        Assert.Equal(
            16,
            new MecanimTransitionList { transitions = [new() { name = "Idle" }] }
                .ToBytes()
                .Length
        );
        Assert.Empty(new BlankMessage().ToBytes());
        Assert.Equal((24, 36), (new TransformTR().ToBytes().Length, new TransformTRS().ToBytes().Length));
    }

    [Fact]
    public void Quantisers()
    {
        // Angles are brought into -180 to 180 and cut to hundredths. 190 becomes -170 and so
        // -17000, 720.5 becomes 0.5 and so 50, and 12.349 gives 1234, not 1235. Both 180 and -180
        // keep their sign.
        Assert.Equal(
            [-17000, 17000, 18000, -18000, 50, 1234, -1234],
            ((float[])[190, -190, 180, -180, 720.5f, 12.349f, -12.349f]).Select(a => (int)NetCompression.CompressAngle(a))
        );
        // 150 is limited to 100, and -0.019 is cut towards zero, from -1.9 to -1.
        Assert.Equal([10000, -1], ((float[])[150, -0.019f]).Select(v => (int)NetCompression.CompressSigned100(v)));
        Assert.Equal([12, 38, 10], ((float[])[0.125f, 0.375f, 1.2f]).Select(v => (int)NetCompression.CompressUnitByte(v)));
        Assert.Equal(2, NetCompression.CompressTwentiethByte(5.2f));
        Assert.Equal(90, NetCompression.DecompressAngleByte(NetCompression.CompressAngleByte(90)));
    }

    [Fact]
    public void Histories_keep_their_format()
    {
        using var client = new Client();
        var history = new SampleHistory(2);
        // A new history already counts one sample, so it has to be cleared before it is written as
        // empty.
        Assert.Equal(1, history.Count);
        history.Clear();
        Assert.Equal("00000000", Hex(history.Write));
        for (var i = 1; i <= 3; i++)
        {
            history.Push(i / 10f);
            history.Set(0, 5);
            history.Set(1, i);
        }
        var bytes = Hex(history.Write);
        Assert.Equal(34 * 2, bytes.Length);
        // 03000000 is the count of three samples, and 0000A040 is 5f, the value that channel 0 has
        // in all of them.
        Assert.StartsWith("03000000" + "01" + "0000A040" + "00", bytes);
        var back = new SampleHistory(2);
        back.Read(new NetReader(Convert.FromHexString(bytes)));
        Assert.Equal([5, 5, 5], back.Channel(0));
        Assert.Equal([1, 2, 3], back.Channel(1));

        for (var i = 4; i <= 20; i++)
            history.Push(i);
        // Three samples and 17 more pushes would make 20, but the last push starts the history
        // over and leaves only itself.
        Assert.Equal((1, 20), (history.Count, history.Times[0]));
        foreach (var count in (int[])[21, -1])
            Assert.Throws<IndexOutOfRangeException>(() => back.Read(new NetReader(BitConverter.GetBytes(count))));
        // Both counts are refused before anything is changed, so the three samples read earlier
        // are still there.
        Assert.Equal(3, back.Count);
        history.Clear();
        // Setting a value while there is no sample logs this message. It has to be announced
        // before the call that causes it.
        client.Expect("Clear buffer instead");
        history.Set(0, 1);
    }

    [Fact]
    public void The_aim_is_sent_as_the_newest_angles_or_as_all_samples()
    {
        using var client = new Client();
        var sent = new StateSyncMessage
        {
            aimingData = new AimingData
            {
                stanceBlend = 0.5f,
                weaponOffset = new() { rot = new(0, 90, 0) },
            },
        };
        void Look(float time, float pitch, float yaw)
        {
            // Push opens a new sample, and the two Set calls then fill its pitch and yaw, so Push
            // must come first.
            sent.samples.Push(time);
            sent.samples.Set(0, pitch);
            sent.samples.Set(1, yaw);
        }
        Look(1, 12.349f, 190);
        var bytes = sent.ToBytes();
        // 00 says that no samples follow. D204 is 1234 for the pitch of 12.349, and 98BD is -17000
        // for the yaw of 190, both with the low byte first.
        Assert.Equal("6432000000003200" + "00" + "D204" + "98BD", Convert.ToHexString(bytes));
        // Writing has emptied the samples, so the next message holds only what is pushed from here
        // on.
        Assert.Equal(0, sent.samples.Count);
        var received = NetMessage.FromBytes<StateSyncMessage>(bytes);
        Assert.Equal((false, 12.34f, -170f), (received.hasSamples, received.pitch, received.yaw));
        Assert.Equal((0.5f, 90f), (received.aimingData.stanceBlend, received.aimingData.weaponOffset.rot.Y));

        NetSyncFlags.ForceFullSync = true;
        Look(2, 10, 20);
        Look(3, 10, 30);
        received.Deserialize(new NetReader(sent.ToBytes()));
        Assert.True(received.hasSamples);
        Assert.Equal([2, 3], received.sampleTimes);
        Assert.Equal([10, 10], received.pitchSamples);
        Assert.Equal([20, 30], received.yawSamples);

        NetSyncFlags.CompactSync = false;
        Look(4, 1, 2);
        received.Deserialize(new NetReader(sent.ToBytes()));
        // The samples at 2 and 3 went out with the message before, and reading replaces the old
        // arrays, so only the yaw of 2 is left.
        Assert.Equal([2], received.yawSamples);
    }
}
