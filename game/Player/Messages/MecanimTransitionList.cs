namespace Korvanth.Vashmere.Networking;

/// <summary>A transition between two states of an animator.</summary>
public sealed class MecanimTransitionInfo : NetMessage
{
    public string? name;
    public float duration;
    public float offset;

    /// <summary>Computed on first use. It is not sent.</summary>
    public int nameHashed;

    /// <summary>The hash of the name, as animators use it.</summary>
    public int NameHash => nameHashed != 0 ? nameHashed : nameHashed = Animator.Hash(name!);

    public override void Deserialize(NetReader reader)
    {
        name = reader.ReadString();
        duration = reader.ReadFloat();
        offset = reader.ReadFloat();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(name);
        writer.Write(duration);
        writer.Write(offset);
    }
}

public sealed class MecanimTransitionList : NetMessage
{
    public MecanimTransitionInfo[]? transitions;

    public override void Deserialize(NetReader reader) => transitions = GeneratedNetworkCode.ReadArrayMecanimTransitionInfo(reader);

    public override void Serialize(NetWriter writer) => GeneratedNetworkCode.WriteArrayMecanimTransitionInfo(writer, transitions);
}
