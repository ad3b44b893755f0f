/*
 * Carries the current and previous state numbers, the switch time and the just-switched flag as a
 * message whose fields are read in the order they are written.
 */
namespace Korvanth.Common.States;

/// <summary>The serializable form of <see cref="StateSimple{T}"/>, with states as numbers.</summary>
public sealed class StateSimpleData : NetMessage
{
    public byte stateNO;
    public byte statePrevNO;
    public float timeSwitched;
    public bool isjustSwitched;

    public override void Deserialize(NetReader reader)
    {
        stateNO = (byte)reader.ReadPacked();
        statePrevNO = (byte)reader.ReadPacked();
        timeSwitched = reader.ReadFloat();
        isjustSwitched = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        // Numbers up to 240 take one byte; 255 takes two, 241 and 15.
        writer.WritePacked(stateNO);
        writer.WritePacked(statePrevNO);
        writer.Write(timeSwitched);
        writer.Write(isjustSwitched);
    }
}

public sealed class StateParameters : NetMessage;
