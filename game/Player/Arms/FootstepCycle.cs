/*
 * Advances two phases and calls an action whenever one passes 1. FollowLegs first lets Watch judge
 * the legs' phase through a small state machine, then nudges its own phase towards it; FollowSpeed
 * relies on a curve alone. Both end in Advance, which wraps the phases and triggers the steps.
 * Call one of them once per frame with the time elapsed.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>
/// Counts a player's steps. Visible legs set the rhythm, otherwise the speed does. Two phases run half a cycle apart, one for each foot.
/// </summary>
public sealed class FootstepCycle(Func<FootstepTraceParameters> parameters, Action foot, Action otherFoot)
{
    private enum Trace
    {
        NotStated,
        Starting,
        InProgress,
        InDeadzone,
    }

    private Trace _trace;
    private float _lastTracedPhase;
    private float _firstTracedPhase;
    private float _deadzoneStart;
    private float _startTime;

    /// <summary>From 0 to 1.</summary>
    public float Phase { get; private set; }
    public float OtherPhase { get; private set; }

    /// <summary>The phase of the visible legs.</summary>
    public float TracedPhase { get; private set; }

    /// <summary>Whether steps are currently counted by speed.</summary>
    public bool IsCounting { get; private set; }

    /// <summary>The time since counting began.</summary>
    public float Seconds { get; private set; }

    public void Reset()
    {
        (TracedPhase, _lastTracedPhase, _firstTracedPhase, _deadzoneStart) = (0, 0, 0, 0);
        (Phase, OtherPhase) = (0, 0);
        (_trace, IsCounting) = (Trace.NotStated, false);
    }

    /// <param name="legs">The phase of the legs.</param>
    public void FollowLegs(float speed, float legs, float now, float seconds)
    {
        Watch(speed, legs, now);
        if (_trace is Trace.NotStated or Trace.Starting)
        {
            (Phase, OtherPhase) = (0, 0);
            // No step can happen until two readings have shown where the legs are in their cycle.
            return;
        }
        var by = parameters().FootstepCycleSpeedCurve.Evaluate(speed) * seconds;
        if (_trace == Trace.InProgress)
        {
            // The correction is capped to avoid jumps: 0.04 behind, with a corrector speed of 0.6
            // and 0.05 seconds, adds 0.03. It is left out in the dead zone, where legs at 0.02
            // would drag a phase of 0.97 back by almost a cycle.
            var behind = TracedPhase - (Phase + by);
            by += Maths.Sign(behind) * Math.Min(Math.Abs(behind), seconds * parameters().FootstepCycleCorrectorSpeed);
        }
        Advance(by, speed);
    }

    /// <param name="rate">The cycles per second by speed.</param>
    public void FollowSpeed(float speed, Curve rate, float now, float seconds)
    {
        if (!IsCounting)
        {
            // A speed exactly at the limit neither starts a count here nor ends one below.
            if (speed <= parameters().TracingStartMinSpeed)
                return;
            (_startTime, IsCounting) = (now, true);
            (Phase, OtherPhase) = (0, 0.5f);
        }
        Seconds = now - _startTime;
        Advance(rate.Evaluate(speed) * seconds, speed);
        if (speed < parameters().TracingStartMinSpeed)
            IsCounting = false;
    }

    private void Watch(float speed, float legs, float now)
    {
        TracedPhase = legs;
        if (speed < parameters().TracingStartMinSpeed)
        {
            _trace = Trace.NotStated;
            return;
        }
        switch (_trace)
        {
            case Trace.NotStated when speed > parameters().TracingStartMinSpeed:
                (_trace, _firstTracedPhase) = (Trace.Starting, legs);
                break;
            case Trace.Starting:
                // A higher phase than the first reading means the legs are mid-cycle. Otherwise
                // they have wrapped or not moved, and the cycle begins at 0.
                if (legs > _firstTracedPhase)
                    _trace = Trace.InProgress;
                else
                    (_trace, _deadzoneStart, TracedPhase) = (Trace.InDeadzone, now, 0);
                _lastTracedPhase = Phase = TracedPhase;
                // Stays half a cycle away within the range: 0.2 gives 0.7, and 0.7 gives 0.2.
                OtherPhase = Phase < 0.5f ? Phase + 0.5f : Phase - 0.5f;
                break;
            case Trace.InProgress:
                // The legs' phase only falls when it wraps, so a lower value marks a new cycle.
                if (legs < _lastTracedPhase)
                    (_trace, _deadzoneStart) = (Trace.InDeadzone, now);
                _lastTracedPhase = legs;
                break;
            case Trace.InDeadzone when now - _deadzoneStart > parameters().DeadzoneDuration:
                (_trace, _lastTracedPhase) = (Trace.InProgress, TracedPhase);
                break;
        }
    }

    private void Advance(float by, float speed)
    {
        // Slow steps still wrap the phases, so the rhythm continues; only the actions are left
        // out.
        var isHeard = speed > parameters().FootstepPlayMinSpeed;
        Phase += by;
        OtherPhase += by;
        if (Phase > 1)
        {
            // Keeps the overshoot, so 1.03 continues at 0.03 and the rhythm does not drift. One
            // call wraps each phase once at most.
            Phase--;
            if (isHeard)
                foot();
        }
        if (OtherPhase > 1)
        {
            OtherPhase--;
            if (isHeard)
                otherFoot();
        }
    }
}
