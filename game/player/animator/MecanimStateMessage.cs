namespace Korvanth.Vashmere.Player;

/// <summary>The state of an animator at one moment: the synchronised floats and the state of each layer.</summary>
public sealed class MecanimStateMessage : NetMessage
{
    /// <summary>Legs and arms. Messages always contain both.</summary>
    public const int SentLayers = 2;

    /// <summary>On the owner's clock.</summary>
    public float Time;
    public int LayerCount = SentLayers;
    public LayerStateMessage[]? Layers;

    /// <summary>In the order of the graph's parameters.</summary>
    public float[]? Floats;

    public MecanimStateMessage Clone()
    {
        var copy = (MecanimStateMessage)MemberwiseClone();
        copy.Layers = Layers?.Select(layer => layer.Clone()).ToArray();
        copy.Floats = Floats?.ToArray();
        return copy;
    }

    public override void Deserialize(NetReader reader)
    {
        Floats = new float[reader.ReadByte()];
        for (var i = 0; i < Floats.Length; i++)
            Floats[i] = NetCompression.DecompressTwentiethByte(reader.ReadSByte());
        LayerCount = SentLayers;
        Layers = new LayerStateMessage[SentLayers];
        for (var i = 0; i < SentLayers; i++)
            (Layers[i] = new LayerStateMessage { Time = Time, Layer = i }).Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write((byte)Floats!.Length);
        foreach (var value in Floats)
            writer.Write(NetCompression.CompressTwentiethByte(value));
        foreach (var layer in Layers!)
            layer.Serialize(writer);
    }
}

/// <summary>The state of one animator layer at one moment.</summary>
public sealed class LayerStateMessage : NetMessage
{
    public float Time;
    public int Layer;

    /// <summary>The layer fades into the state.</summary>
    public bool InTransition;

    /// <summary>The hash of the state's short name. During a transition, the target state.</summary>
    public int StateHash;

    /// <summary>The time as a multiple of the state's length. Only the fraction is sent.</summary>
    public float NormalizedTime;

    /// <summary>When the layer entered the state, on the owner's clock.</summary>
    public float EnterTime;

    /// <summary>Lengths of the state per second.</summary>
    public float TimeRate;

    /// <summary>As a multiple of the target state's length, like <see cref="TransitionOffset"/>.</summary>
    public float TransitionDuration;
    public float TransitionOffset;

    /// <summary>Received from another client. Never sent.</summary>
    public bool FromSnapshot;

    public LayerStateMessage Clone() => (LayerStateMessage)MemberwiseClone();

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
