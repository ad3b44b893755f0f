using System.Collections;

namespace Korvanth.Engine;

/// <summary>Instructions that a routine can yield. They hold no state, so several routines may yield the same one.</summary>
public static class Wait
{
    /// <summary>Goes on when the frame's picture is finished.</summary>
    public static readonly Moment FrameEnd = new();

    /// <summary>Goes on after the next physics step.</summary>
    public static readonly Moment Step = new();
}

/// <summary>A moment of the frame.</summary>
public sealed class Moment
{
    internal Moment() { }
}

/// <summary>Goes on when that many game seconds have passed.</summary>
public sealed record WaitSeconds(float Seconds);

/// <summary>Something under way that a routine can wait for.</summary>
public class Operation
{
    public virtual bool IsDone { get; internal set; }

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress { get; internal set; }
}

/// <summary>Steps that go on over several frames: each <c>yield return</c> says what they wait for.</summary>
public sealed class Routine
{
    private readonly Component? _owner;
    private readonly Stack<IEnumerator> _steps = new();
    private TaskCompletionSource? _task;
    private bool _stopRequested;
    private bool _isStepping;

    /// <summary>A failure that nobody has been told yet.</summary>
    private Exception? _failure;

    internal object? WaitsFor;
    internal double DueAt;

    /// <summary>The pass in which it began to wait: it goes on in a later one.</summary>
    internal int WaitsSincePass;
    internal int WaitsSinceFrame;

    internal Routine(Component? owner, IEnumerator steps)
    {
        _owner = owner;
        _steps.Push(steps);
        if (owner is not null)
            (owner.Routines ??= []).Add(this);
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Ends with the routine. It then gets the failure instead of the log; a stopped routine's task ends normally.</summary>
    public Task AsTask()
    {
        if (!IsRunning && _task == null)
        {
            var failure = _failure;
            _failure = null;
            return failure == null ? Task.CompletedTask : Task.FromException(failure);
        }
        return (_task ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;
    }

    internal void Stop()
    {
        if (_isStepping)
            _stopRequested = true; // the present stretch runs to its next wait
        else
            End(null);
    }

    internal static void StopAll(Component owner)
    {
        while (owner.Routines is { Count: > 0 } routines)
        {
            var last = routines[^1];
            last.Stop();
            routines.Remove(last);
        }
    }

    /// <summary>Runs to the next wait.</summary>
    internal void Advance()
    {
        _isStepping = true;
        try
        {
            while (_steps.Count > 0)
            {
                var steps = _steps.Peek();
                if (!steps.MoveNext())
                {
                    (steps as IDisposable)?.Dispose();
                    _steps.Pop();
                    continue;
                }
                if (_stopRequested)
                    break;
                if (steps.Current is IEnumerator nested)
                {
                    _steps.Push(nested);
                    continue;
                }
                WaitsFor = steps.Current;
                if (WaitsFor is WaitSeconds wait)
                    DueAt = Time.Clock.Value.Now + wait.Seconds;
                return;
            }
            End(null);
        }
        catch (Exception failure)
        {
            End(failure);
        }
        finally
        {
            _isStepping = false;
        }
    }

    private void End(Exception? failure)
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        WaitsFor = null;
        _owner?.Routines?.Remove(this);
        while (_steps.TryPop(out var steps))
            if (steps is IDisposable open)
                Guard.Try(open.Dispose, _owner);
        if (failure == null)
            _task?.TrySetResult();
        else if (_task != null)
            _task.TrySetException(failure);
        else
        {
            _failure = failure;
            App.Current.Routines.Unheard.Add(this);
        }
    }

    /// <summary>
    /// Logs a failure of which nobody has asked the task. Who starts a routine that fails at once still has the time to do so.
    /// </summary>
    internal void Report()
    {
        if (_failure != null)
            EngineLog.Exception(_failure, _owner);
        _failure = null;
    }
}

public static class RoutineTasks
{
    /// <summary>Runs the steps on the client, across changes of scenes.</summary>
    public static Task AsTask(this IEnumerator steps)
    {
        var routine = App.Current.Routines.Prepare(null, steps);
        var task = routine.AsTask();
        App.Current.Routines.Begin(routine);
        return task;
    }
}
