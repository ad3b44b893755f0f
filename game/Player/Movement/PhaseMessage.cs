/*
 * Carries the phase of a StateSimple as plain numbers, so that one message layout serves different
 * phase enums. Take copies the phase in before Serialize, and PutInto copies it out after
 * Deserialize. Both ends must use the same enum, because its type is not sent.
 */
using Korvanth.Common.States;

namespace Korvanth.Vashmere.Player;

/// <summary>The phase of a movement state. The messages of the states derive from it.</summary>
public abstract class PhaseMessage : NetMessage
{
    public int phase = -1;
    public int previousPhase = -1;
    public float phaseSwitchTime;
    public bool phaseJustSwitched;

    public override void Deserialize(NetReader reader)
    {
        phase = (int)reader.ReadPacked();
        previousPhase = (int)reader.ReadPacked();
        phaseSwitchTime = reader.ReadFloat();
        phaseJustSwitched = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.WritePacked(phase);
        writer.WritePacked(previousPhase);
        writer.Write(phaseSwitchTime);
        writer.Write(phaseJustSwitched);
    }

    internal void Take<T>(StateSimple<T> from)
        where T : struct, Enum
    {
        phase = Convert.ToInt32(from.curState);
        previousPhase = Convert.ToInt32(from.prevState);
        phaseSwitchTime = from.timeSwitched;
        phaseJustSwitched = from.isJustSwitched;
    }

    internal void PutInto<T>(StateSimple<T> to)
        where T : struct, Enum
    {
        // ToObject does not check that T defines the number, so the initial -1 becomes a value
        // without a name unless T declares one.
        to.curState = (T)Enum.ToObject(typeof(T), phase);
        to.prevState = (T)Enum.ToObject(typeof(T), previousPhase);
        to.timeSwitched = phaseSwitchTime;
        to.isJustSwitched = phaseJustSwitched;
    }
}
