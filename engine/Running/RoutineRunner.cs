using System.Collections;

namespace Korvanth.Engine;

/// <summary>Wakes the routines of one client when what they wait for has come.</summary>
internal sealed class RoutineRunner
{
    private readonly List<Routine> _waiting = [];
    private readonly List<(Component Owner, double At, Action Action)> _timers = [];
    private int _pass;

    public Routine Start(Component owner, IEnumerator steps)
    {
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

    public void After(Component owner, float seconds, Action action) => _timers.Add((owner, Time.Clock.Value.Now + seconds, action));

    private void Keep(Routine routine)
    {
        if (!routine.IsRunning)
            return;
        routine.WaitsSincePass = _pass;
        routine.WaitsSinceFrame = Time.FrameCount;
        _waiting.Add(routine);
    }

    /// <summary>The frame's own pass: everything but the waits for a step or the frame's end.</summary>
    public void RunFrame()
    {
        _pass++;
        RunTimers();
        // A routine may end another that stands later in the list, or make a new one; who waits for one that ends now goes on now.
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
    }

    public void Run(object wait)
    {
        var due = _waiting.FindAll(r => ReferenceEquals(r.WaitsFor, wait));
        if (due.Count == 0)
            return;
        _waiting.RemoveAll(r => ReferenceEquals(r.WaitsFor, wait));
        foreach (var routine in due)
            if (routine.IsRunning)
            {
                routine.Advance();
                Keep(routine);
            }
    }

    private bool IsDue(Routine routine) =>
        routine.WaitsFor switch
        {
            null => routine.WaitsSinceFrame < Time.FrameCount,
            WaitSeconds => routine.WaitsSincePass < _pass && Time.Clock.Value.Now >= routine.DueAt,
            Routine other => !other.IsRunning,
            Operation operation => operation.IsDone,
            Task task => task.IsCompleted,
            var wait => !ReferenceEquals(wait, Wait.FrameEnd) && !ReferenceEquals(wait, Wait.Step) && routine.WaitsSincePass < _pass,
        };

    private void RunTimers()
    {
        for (int i = 0; i < _timers.Count; i++)
        {
            var (owner, at, action) = _timers[i];
            if (owner != null && Time.Clock.Value.Now < at)
                continue;
            _timers.RemoveAt(i--);
            if (owner != null)
                Guard.Try(action, owner);
        }
    }
}
