using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Networking;

/// <summary>A player's aim: the aiming data, and the angles as the latest pair or as all samples since the last message.</summary>
public sealed class StateSyncMessage : GameMessageBase
{
    private const int Pitch = 0;
    private const int Yaw = 1;

    /// <summary>Reads the samples of all messages, because each keeps only copies of them. There are a thousand messages in a match of ten.</summary>
    private static readonly PerApp<SampleHistory> _received = new(() => new(2));

    public AimingData aimingData = new();

    /// <summary>
    /// The samples to send. On the sender's side this is the aim controller's own history, which is cleared when the message is written.
    /// </summary>
    public SampleHistory samples
    {
        get => field ??= new(2);
        set;
    }

    /// <summary>Whether a received message contains samples. Otherwise it contains the two angles below.</summary>
    public bool hasSamples;

    public float[] sampleTimes = [];
    public float[] pitchSamples = [];
    public float[] yawSamples = [];

    /// <summary>In degrees.</summary>
    public float pitch;
    public float yaw;

    public override void Deserialize(NetReader reader)
    {
        aimingData.Deserialize(reader);
        hasSamples = !NetSyncFlags.CompactSync || reader.ReadBool();
        if (!hasSamples)
        {
            pitch = NetCompression.DecompressHundredths(reader.ReadInt16());
            yaw = NetCompression.DecompressHundredths(reader.ReadInt16());
            return;
        }
        var received = _received.Value;
        received.Read(reader);
        sampleTimes = received.Times;
        pitchSamples = received.Channel(Pitch);
        yawSamples = received.Channel(Yaw);
    }

    public override void Serialize(NetWriter writer)
    {
        aimingData.Serialize(writer);
        if (NetSyncFlags.CompactSync)
        {
            hasSamples = NetSyncFlags.ForceFullSync;
            writer.Write(hasSamples);
        }
        if (NetSyncFlags.CompactSync && !hasSamples)
        {
            pitch = samples.Get(samples.Count - 1, Pitch);
            yaw = samples.Get(samples.Count - 1, Yaw);
            writer.Write(NetCompression.CompressAngle(pitch));
            writer.Write(NetCompression.CompressAngle(yaw));
        }
        else
            samples.Write(writer);
        samples.Clear();
    }
}
