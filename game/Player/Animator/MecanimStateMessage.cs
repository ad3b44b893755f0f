namespace Korvanth.Vashmere.Player;

/// <summary>The state of an animator: the synchronized floats and the state of each layer.</summary>
public sealed class MecanimStateMessage : NetMessage
{
    /// <summary>The layers that are sent: legs and arms.</summary>
    public const int SentLayers = 2;

    /// <summary>By the owner's clock.</summary>
    public float Time;
    public int LayerCount = SentLayers;
    public LayerStateMessage[]? Layers;

    /// <summary>Sent instead of the layers unless it is null. The receiver must set it before it reads the message.</summary>
    public LayerStateHistoryMessage? History;

    /// <summary>In the order of the graph's parameters.</summary>
    public float[]? Floats;

    public override void Deserialize(NetReader reader)
    {
        Floats = new float[reader.ReadByte()];
        for (var i = 0; i < Floats.Length; i++)
            Floats[i] = NetCompression.DecompressTwentiethByte(reader.ReadSByte());
        LayerCount = SentLayers;
        if (History != null)
        {
            History.Deserialize(reader);
            return;
        }
        Layers = new LayerStateMessage[SentLayers];
        for (var i = 0; i < SentLayers; i++)
            (Layers[i] = new LayerStateMessage { Time = Time, Layer = i }).Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((byte)Floats!.Length);
        foreach (var value in Floats)
            writer.Write(NetCompression.CompressTwentiethByte(value));
        if (History != null)
        {
            History.Serialize(writer);
            return;
        }
        foreach (var layer in Layers!)
            layer.Serialize(writer);
    }
}

/// <summary>The state of one layer of an animator.</summary>
public sealed class LayerStateMessage : NetMessage
{
    public float Time;
    public int Layer;

    /// <summary>Whether the layer is in a transition to the state.</summary>
    public bool InTransition;

    /// <summary>The hash of the state's short name. During a transition, that of its target.</summary>
    public int StateHash;

    /// <summary>The progress in the state; 1 is its whole length. Only the fraction is sent, not the number of loops.</summary>
    public float NormalizedTime;

    /// <summary>When the layer entered this state, by the owner's clock.</summary>
    public float EnterTime;

    /// <summary>The speed of the progress, per second.</summary>
    public float TimeRate;

    /// <summary>As a fraction of the target state's length, like <see cref="TransitionOffset"/>.</summary>
    public float TransitionDuration;
    public float TransitionOffset;

    /// <summary>Whether it was received from another client. This field is not sent.</summary>
    public bool FromSnapshot;

    public void CopyFrom(LayerStateMessage other)
    {
        (Time, Layer, StateHash, InTransition, FromSnapshot) = (
            other.Time,
            other.Layer,
            other.StateHash,
            other.InTransition,
            other.FromSnapshot
        );
        (NormalizedTime, EnterTime, TimeRate) = (other.NormalizedTime, other.EnterTime, other.TimeRate);
        (TransitionDuration, TransitionOffset) = (other.TransitionDuration, other.TransitionOffset);
    }

    public override void Deserialize(NetReader reader)
    {
        StateHash = reader.ReadInt32();
        NormalizedTime = NetCompression.DecompressUnitByte(reader.ReadSByte());
        EnterTime = reader.ReadFloat();
        TimeRate = NetCompression.DecompressTwentiethByte(reader.ReadSByte());
        InTransition = reader.ReadBool();
        if (!InTransition)
            return;
        TransitionDuration = reader.ReadFloat();
        TransitionOffset = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(StateHash);
        writer.Write(NetCompression.CompressUnitByte(NormalizedTime - MathF.Truncate(NormalizedTime)));
        writer.Write(EnterTime);
        writer.Write(NetCompression.CompressTwentiethByte(TimeRate));
        writer.Write(InTransition);
        if (!InTransition)
            return;
        writer.Write(TransitionDuration);
        writer.Write(TransitionOffset);
    }
}
