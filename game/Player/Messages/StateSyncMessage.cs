using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Networking;

/// <summary>A player's aim: the aiming data, and the angles as the latest pair or as all samples since the last message.</summary>
public sealed class StateSyncMessage : GameMessageBase
{
    private const int Pitch = 0;
    private const int Yaw = 1;

    public AimingData aimingData = new();

    /// <summary>
    /// The samples. On the sender's side this is the aim controller's own history, which is cleared when the message is written.
    /// </summary>
    public SampleHistory samples = new(2);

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
        samples.Read(reader);
        sampleTimes = samples.Times;
        pitchSamples = samples.Channel(Pitch);
        yawSamples = samples.Channel(Yaw);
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
