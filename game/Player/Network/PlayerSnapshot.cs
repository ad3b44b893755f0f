namespace Korvanth.Vashmere.Player;

/// <summary>
/// The state of a player as other clients receive it. Its parts are sent without a time, because they all have this one.
/// </summary>
public sealed class PlayerSnapshot : GameMessageBase
{
    /// <summary>The longest possible fall in seconds.</summary>
    private const float LongestFall = 1000;

    public MovementSnapshot Movement = new();
    public MecanimSnapshot Mecanim = new();
    public StateSyncMessage Aim = new();
    public WeaponrySnapshot Weaponry = new();

    /// <summary>Whether all numbers are valid, because other clients could send anything.</summary>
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
