namespace Korvanth.Vashmere.Networking;

/// <summary>A change from one state of an animator to another.</summary>
public sealed class MecanimTransitionInfo : NetMessage
{
    public string? name;
    public float duration;
    public float offset;

    /// <summary>Computed where it is needed; it does not travel.</summary>
    public int nameHashed;

    /// <summary>Under which an animator knows the name.</summary>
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
