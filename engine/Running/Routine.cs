using System.Collections;

namespace Korvanth.Engine;

/// <summary>Values that a routine can yield. They have no state, so several routines can use the same one.</summary>
public static class Wait
{
    /// <summary>Continues when the picture of the frame is finished.</summary>
    public static readonly Moment FrameEnd = new();

    /// <summary>Continues after the next physics step.</summary>
    public static readonly Moment Step = new();
}

/// <summary>A point in the frame at which a routine continues.</summary>
public sealed class Moment
{
    internal Moment() { }
}

/// <summary>Continues after this number of seconds of game time.</summary>
public sealed record WaitSeconds(float Seconds);

/// <summary>An operation that a routine can wait for.</summary>
public class Operation
{
    public virtual bool IsDone { get; internal set; }

    /// <summary>From 0 to 1.</summary>
    public virtual float Progress { get; internal set; }
}

/// <summary>A method that runs over several frames. Each <c>yield return</c> contains what it waits for.</summary>
public sealed class Routine
{
    private readonly Component? _owner;
    private readonly Stack<IEnumerator> _steps = new();
    private TaskCompletionSource? _task;
    private bool _stopRequested;
    private bool _isStepping;

    /// <summary>An exception that was not reported yet.</summary>
    private Exception? _failure;

    internal object? WaitsFor;
    internal double DueAt;

    /// <summary>The pass in which it began to wait. It continues in a later one.</summary>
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

    /// <summary>
    /// Completes with the routine and contains its exception, which is then not logged. The task of a stopped routine completes normally.
    /// </summary>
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

    /// <summary>Runs until the next wait.</summary>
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
    /// Logs an exception if nobody has requested the task. This happens later, so that the caller still has time to do so.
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
    /// <summary>Runs the routine on the client. It continues when scenes change.</summary>
    public static Task AsTask(this IEnumerator steps)
    {
        var routine = App.Current.Routines.Prepare(null, steps);
        var task = routine.AsTask();
        App.Current.Routines.Begin(routine);
        return task;
    }
}
