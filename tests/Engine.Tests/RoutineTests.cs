/*
 * Checks when routines continue, when they end and where their exceptions go. Worker is an empty
 * component that owns the routines and keeps a log; the iterators write to it, and reading Seen
 * returns and empties it. StartRoutine runs an iterator at once up to its first wait, and
 * client.Step then advances it frame by frame, so the tests compare the log after known numbers of
 * steps.
 */
using System.Collections;

namespace Korvanth.Tests.Engine;

public class RoutineTests
{
    private sealed class Worker : Component
    {
        public readonly List<string> Log = [];

        /// <summary>
        /// Reading this empties the log, so a second read without a step in between gives "".
        /// </summary>
        public string Seen
        {
            get
            {
                var seen = string.Join(' ', Log);
                Log.Clear();
                return seen;
            }
        }
    }

    private static Worker NewWorker() => new SceneObject("Worker").AddComponent<Worker>();

    [Fact]
    public void Each_kind_of_wait_continues_in_its_stage()
    {
        using var client = new Client();
        var worker = NewWorker();
        IEnumerator Inner(string text)
        {
            worker.Log.Add(text);
            yield break;
        }
        IEnumerator Steps(object? wait, string name)
        {
            worker.Log.Add(name + "1");
            yield return wait;
            worker.Log.Add(name + "2");
            yield return Inner(name + "i");
            worker.Log.Add(name + "3");
        }
        // Calling an iterator runs none of its code. It logs x1 only when MoveNext is called by
        // hand at the end.
        var unused = Steps(null, "x");
        worker.StartRoutine(Steps(null, "a"));
        var seconds = worker.StartRoutine(Steps(new WaitSeconds(0.04f), "b"));
        worker.StartRoutine(Steps(Wait.FrameEnd, "c"));
        worker.StartRoutine(Steps(seconds, "d"));
        Assert.Equal("a1 b1 c1 d1", worker.Seen);
        client.Step();
        // The inner iterator runs within the same frame, without a wait of its own. The routine
        // that waits for the end of the frame comes after the one that waits for null.
        Assert.Equal("a2 ai a3 c2 ci c3", worker.Seen);
        client.Step();
        Assert.Equal("", worker.Seen);
        client.Step();
        // d waits for the routine b and goes on in the very frame in which b ends.
        Assert.Equal("b2 bi b3 d2 di d3", worker.Seen);
        Assert.False(seconds.IsRunning);
        Assert.True(unused.MoveNext());
        Assert.Equal("x1", worker.Seen);
    }

    [Fact]
    public void Routines_end_with_their_object_and_timers_with_their_component()
    {
        using var client = new Client();
        var worker = NewWorker();
        // Count reads this only when i is 1, after StartRoutine has returned and set it.
        Routine? own = null;
        IEnumerator Count(string name, bool stops = false)
        {
            for (int i = 0; ; i++)
            {
                worker.Log.Add(name + i);
                if (stops && i == 1)
                {
                    // Stopping itself doesn't cut the routine off at once: it runs on to its next
                    // yield and is then not continued.
                    worker.StopRoutine(own);
                    worker.Log.Add("last words");
                }
                yield return null;
            }
        }
        own = worker.StartRoutine(Count("s", stops: true));
        var other = worker.StartRoutine(Count("a"));
        worker.After(0.03f, () => worker.Log.Add("timer"));
        // Disabling the component stops neither its routines nor its timer.
        worker.Enabled = false;
        client.Step();
        Assert.Equal("s0 a0 s1 last words a1", worker.Seen);
        worker.SceneObject.SetActive(false);
        client.Step(2);
        worker.SceneObject.SetActive(true);
        client.Step();
        // Switching the object off has ended both routines for good, so they don't resume, but the
        // timer has still fired.
        Assert.Equal("timer", worker.Seen);
        Assert.False(own.IsRunning || other.IsRunning);
        worker.StopRoutine(other);
        worker.SceneObject.SetActive(false);
        client.Expect("switched off");
        // On an inactive object the routine isn't run at all: a message is logged, and the
        // returned routine has already ended.
        Assert.False(worker.StartRoutine(Count("z")).IsRunning);
        worker.After(0, () => worker.Log.Add("never"));
        // Destroying the component drops its timer, even one that is due at once.
        EngineObject.DestroyNow(worker);
        client.Step();
        Assert.Equal("", worker.Seen);
    }

    [Fact]
    public void Routines_can_share_a_wait_object()
    {
        using var client = new Client();
        var worker = NewWorker();
        // The object keeps no start time that a second user could disturb: a and b each wait two
        // frames from their own yield.
        var wait = new WaitSeconds(0.03f);
        IEnumerator Steps(string name)
        {
            for (int i = 1; i < 3; i++)
            {
                yield return wait;
                worker.Log.Add(name + i);
            }
        }
        worker.StartRoutine(Steps("a"));
        client.Step();
        worker.StartRoutine(Steps("b"));
        client.Step(3);
        Assert.Equal("a1 b1 a2", worker.Seen);
        client.Step();
        Assert.Equal("b2", worker.Seen);
    }

    [Fact]
    public void Work_posted_by_other_threads_runs_in_order_on_the_main_thread()
    {
        using var client = new Client();
        var done = new List<int>();
        var thread = new Thread(() =>
        {
            for (int i = 0; i < 100; i++)
            {
                // The lambdas run after the loop has ended. Without the copy they would share i,
                // and each would add 100.
                var number = i;
                App.Current.Post(() => done.Add(number));
            }
        });
        thread.Start();
        thread.Join();
        // Join ensures that all the work is posted, so an empty list proves that none of it ran on
        // the other thread.
        Assert.Empty(done);
        client.Step();
        Assert.Equal(Enumerable.Range(0, 100), done);
    }

    [Fact]
    public async Task An_exception_is_logged_once_or_passed_to_the_awaiting_code()
    {
        using var client = new Client();
        var worker = NewWorker();
        IEnumerator Fail(int frames)
        {
            for (int i = 0; i < frames; i++)
                yield return null;
            throw new InvalidOperationException("planned");
        }
        IEnumerator Outer(object inner)
        {
            yield return inner;
            worker.Log.Add("went on");
        }
        client.Expect("planned");
        // A failing inner iterator belongs to the routine that yields it, so it ends Outer too.
        worker.StartRoutine(Outer(Fail(0)));
        client.Step(2);
        Assert.Equal("", worker.Seen);
        client.Expect("planned");
        // Here the inner part is a routine of its own. It fails alone, and Outer goes on
        // afterwards.
        worker.StartRoutine(Outer(worker.StartRoutine(Fail(1))));
        client.Step(3);
        Assert.Equal("went on", worker.Seen);
        // The first has already failed when AsTask is called, the second fails later, and the
        // third has no component. Their exceptions go to the tasks, so no logged message is
        // expected.
        var (early, late, free) = (worker.StartRoutine(Fail(0)).AsTask(), worker.StartRoutine(Fail(2)).AsTask(), Fail(1).AsTask());
        client.Step(3);
        foreach (var task in new[] { early, late, free })
            await Assert.ThrowsAsync<InvalidOperationException>(() => task);
        var stopped = worker.StartRoutine(Fail(9));
        var end = stopped.AsTask();
        worker.StopRoutine(stopped);
        // A stopped routine completes its task normally, without an exception or cancellation.
        Assert.True(end.IsCompletedSuccessfully);
    }
}
