using System.Collections;

namespace Korvanth.Engine;

/// <summary>Continues the routines of a client when their wait is over.</summary>
internal sealed class RoutineRunner
{
    /// <summary>Routines that have ended with an exception that is not logged yet.</summary>
    public readonly List<Routine> Unheard = [];

    private readonly List<Routine> _waiting = [];
    private readonly List<Routine> _forStep = [],
        _forFrameEnd = [];
    private readonly List<Timer> _timers = [];
    private int _pass;

    private readonly record struct Timer(Component Owner, double At, int SincePass, Action Action);

    public Routine Start(Component owner, IEnumerator steps)
    {
        owner.NeedsLife();
        var routine = Prepare(owner, steps);
        if (!owner.SceneObject.Active)
        {
            EngineLog.Error("A routine cannot start on an object that is switched off.", owner);
            routine.Stop();
            return routine;
        }
        return Begin(routine);
    }

    public Routine Prepare(Component? owner, IEnumerator steps) => new(owner, steps);

    public Routine Begin(Routine routine)
    {
        routine.Advance();
        Keep(routine);
        return routine;
    }

    public void After(Component owner, float seconds, Action action)
    {
        owner.NeedsLife();
        _timers.Add(new(owner, Time.Clock.Value.Now + seconds, _pass, action));
    }

    private void Keep(Routine routine)
    {
        if (!routine.IsRunning)
            return;
        routine.WaitsSincePass = _pass;
        routine.WaitsSinceFrame = Time.FrameCount;
        (
            ReferenceEquals(routine.WaitsFor, Wait.Step) ? _forStep
            : ReferenceEquals(routine.WaitsFor, Wait.FrameEnd) ? _forFrameEnd
            : _waiting
        ).Add(routine);
    }

    /// <summary>Continues all routines except those that wait for a physics step or the end of the frame.</summary>
    public void RunFrame()
    {
        _pass++;
        RunTimers();
        // A routine may stop or start others. Routines that wait for one that ends now continue in the same frame.
        for (var woken = true; woken; )
        {
            woken = false;
            for (int i = 0; i < _waiting.Count; i++)
            {
                var routine = _waiting[i];
                if (routine.IsRunning && !IsDue(routine))
                    continue;
                _waiting.RemoveAt(i--);
                if (!routine.IsRunning)
                    continue;
                routine.Advance();
                Keep(routine);
                woken |= !routine.IsRunning;
            }
        }
        ReportFailures();
    }

    public void RunStep() => Run(_forStep);

    public void RunFrameEnd() => Run(_forFrameEnd);

    public void ReportFailures()
    {
        foreach (var routine in Unheard)
            routine.Report();
        Unheard.Clear();
    }

    // A routine that waits for the same thing again continues the next time.
    private void Run(List<Routine> waiting)
    {
        var due = waiting.Count;
        for (int i = 0; i < due; i++)
            if (waiting[i].IsRunning)
            {
                waiting[i].Advance();
                Keep(waiting[i]);
            }
        waiting.RemoveRange(0, due);
    }

    private bool IsDue(Routine routine) =>
        routine.WaitsFor switch
        {
            null => routine.WaitsSinceFrame < Time.FrameCount,
            WaitSeconds => routine.WaitsSincePass < _pass && Time.Clock.Value.Now >= routine.DueAt,
            Routine other => !other.IsRunning,
            Operation operation => operation.IsDone,
            Task task => task.IsCompleted,
            _ => routine.WaitsSincePass < _pass,
        };

    // In the order of their times, whatever the duration of the frame.
    private void RunTimers()
    {
        _timers.RemoveAll(static t => t.Owner.IsGone);
        var now = Time.Clock.Value.Now;
        while (true)
        {
            var next = -1;
            for (int i = 0; i < _timers.Count; i++)
                if (_timers[i].SincePass < _pass && _timers[i].At <= now && (next < 0 || _timers[i].At < _timers[next].At))
                    next = i;
            if (next < 0)
                return;
            var timer = _timers[next];
            _timers.RemoveAt(next);
            if (!timer.Owner.IsGone)
                Guard.Try(timer.Action, timer.Owner);
        }
    }
}
