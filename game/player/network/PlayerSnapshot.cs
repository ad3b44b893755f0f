namespace Korvanth.Vashmere.Player;

/// <summary>All that others need to show a player at one moment. Its parts have no times of their own on the wire: they take over this one.</summary>
public sealed class PlayerSnapshot : GameMessageBase
{
    /// <summary>Seconds.</summary>
    private const float LongestFall = 1000;

    public MovementSnapshot Movement = new();
    public MecanimSnapshot Mecanim = new();
    public StateSyncMessage Aim = new();
    public WeaponrySnapshot Weaponry = new();

    /// <summary>Every number of it is one. Somebody else's client may send anything.</summary>
    public bool IsSound =>
        float.IsFinite(Time)
        && Enum.IsDefined(Movement.StateId)
        && Array.TrueForAll(Movement.StateEvents, happened => MathF.Abs(happened.payload.value) < LongestFall)
        && float.IsFinite(Movement.Position.LengthSquared())
        && float.IsFinite(Movement.StateStartTime)
        && Aim.sampleTimes.All(float.IsFinite)
        && Aim.pitchSamples.All(float.IsFinite)
        && Aim.yawSamples.All(float.IsFinite);

    public override void Deserialize(NetReader reader)
    {
        base.Deserialize(reader);
        Mecanim.Time = Movement.Time = Aim.Time = Weaponry.Time = Time;
        Movement.Deserialize(reader);
        Mecanim.Deserialize(reader);
        Aim.Deserialize(reader);
        Weaponry.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        base.Serialize(writer);
        Movement.Serialize(writer);
        Mecanim.Serialize(writer);
        Aim.Serialize(writer);
        Weaponry.Serialize(writer);
    }
}
