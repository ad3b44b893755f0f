namespace Korvanth.Vashmere.Player;

/// <summary>
/// The state of a player at one moment, with everything that other clients need. Its parts share one time when they are sent.
/// </summary>
public sealed class PlayerSnapshot : GameMessageBase
{
    /// <summary>In seconds.</summary>
    private const float LongestFall = 1000;

    public MovementSnapshot Movement = new();
    public MecanimSnapshot Mecanim = new();
    public StateSyncMessage Aim = new();
    public WeaponrySnapshot Weaponry = new();

    /// <summary>All numbers are finite. Another client may send anything.</summary>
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
