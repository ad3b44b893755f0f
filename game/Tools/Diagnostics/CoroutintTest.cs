/*
 * Steps the Count iterator through MoveNext, one step per frame, without handing it to the
 * engine's routine runner. OnStarted has to create the iterator before the first OnFrame uses it.
 */
namespace Korvanth.Vashmere.Tools;

/// <summary>Advances a coroutine by hand, once a frame. It ignores what the coroutine yields.</summary>
public sealed class CoroutintTest : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(CoroutintTest));

    private IEnumerator _routine = null!;

    protected override void OnStarted() => _routine = Count();

    /// <summary>
    /// The result is ignored: once Count has ended, further calls return false and do nothing.
    /// </summary>
    protected override void OnFrame() => _routine.MoveNext();

    /// <summary>
    /// Calls 1 to 4 log the numbers 0 to 3, call 5 logs Finish1 and call 6 logs Finish2.
    /// </summary>
    private static IEnumerator Count()
    {
        for (var number = 0; number <= 3; number++)
        {
            _log.Info($"GEt NUm : {number}");
            // Only creates the inner iterator. Its body, with its log lines, would run only if
            // something advanced it.
            yield return CountInside();
        }
        _log.Info("Finish1");
        yield return null;
        _log.Info("Finish2");
    }

    private static IEnumerator CountInside()
    {
        for (var number = 0; number <= 3; number++)
        {
            _log.Info($"GEt NUm SUB : {number}");
            yield return null;
        }
    }
}
