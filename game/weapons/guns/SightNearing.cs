using Korvanth.Common.States;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Common;

/// <summary>The movement of a sight to the eye and back. The gun updates it, and the first-person camera reads it.</summary>
public sealed class SightNearing(WeaponParameters gunParameters)
{
    public WeaponParameters GunParameters { get; } = gunParameters;

    /// <summary>0 at rest, 1 while aiming. On the way back it decreases.</summary>
    public float Progress { get; private set; }
    public TransformTR SightTransform { get; } = new();

    /// <summary>Contains the time when the last movement began.</summary>
    public StateSimple<SightNearingState> StateMachine { get; } = new();
    public SightNearingState State { get; private set; }

    public void Record(float progress, SightNearingState state) => (Progress, State) = (progress, state);

    public void BeginApproach(float time) => StateMachine.SetState(SightNearingState.Approaching, time);

    public void BeginMovingAway(float time) => StateMachine.SetState(SightNearingState.MovingAway, time);
}

public enum SightNearingState
{
    /// <summary>The sight moves to the eye.</summary>
    Neared,
    Approaching,
    MovingAway,
    NotStated,

    /// <summary>The sight moves back.</summary>
    Default,
}
