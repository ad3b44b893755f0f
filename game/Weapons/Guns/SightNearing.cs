using Korvanth.Common.States;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Common;

/// <summary>The movement of a sight to the eye and back. The gun updates it, and the camera reads it.</summary>
public sealed class SightNearing(WeaponParameters gunParameters)
{
    public WeaponParameters GunParameters { get; } = gunParameters;

    /// <summary>From 0 (at rest) to 1 (at the eye). On the way back it decreases.</summary>
    public float Progress { get; private set; }
    public TransformTR SightTransform { get; } = new();

    /// <summary>The current direction and when it began.</summary>
    public StateSimple<SightNearingState> StateMachine { get; } = new();
    public SightNearingState State { get; private set; }

    public void Record(float progress, SightNearingState state) => (Progress, State) = (progress, state);

    public void BeginApproach(float time) => StateMachine.SetState(SightNearingState.Approaching, time);

    public void BeginMovingAway(float time) => StateMachine.SetState(SightNearingState.MovingAway, time);
}

public enum SightNearingState
{
    /// <summary>The sight is at the eye or on its way there.</summary>
    Neared,
    Approaching,
    MovingAway,
    NotStated,

    /// <summary>The sight is at rest or on its way back.</summary>
    Default,
}
