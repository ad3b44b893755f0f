using Korvanth.Common.States;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Common;

/// <summary>The way of a sight to the eye and back, as its gun writes it and the camera before the eye reads it.</summary>
public sealed class SightNearing(WeaponParameters gunParameters)
{
    public WeaponParameters GunParameters { get; } = gunParameters;

    /// <summary>0 at rest, 1 with the sight at the eye. On the way back it falls, so that curves are read at what is left of it.</summary>
    public float Progress { get; private set; }
    public TransformTR SightTransform { get; } = new();

    /// <summary>When the way to the eye or back began.</summary>
    public StateSimple<SightNearingState> StateMachine { get; } = new();
    public SightNearingState State { get; private set; }

    public void Record(float progress, SightNearingState state) => (Progress, State) = (progress, state);

    public void BeginApproach(float time) => StateMachine.SetState(SightNearingState.Approaching, time);

    public void BeginMovingAway(float time) => StateMachine.SetState(SightNearingState.MovingAway, time);
}

public enum SightNearingState
{
    /// <summary>Progress counts the way to the eye.</summary>
    Neared,
    Approaching,
    MovingAway,
    NotStated,

    /// <summary>Progress counts the way back down.</summary>
    Default,
}
