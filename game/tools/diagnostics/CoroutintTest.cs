/*
 * Steps through Count with one MoveNext per frame and logs how far it gets.
 */
namespace Korvanth.Vashmere.Tools;

/// <summary>Advances a coroutine by hand, once a frame. It ignores what the coroutine yields.</summary>
public sealed class CoroutintTest : Component
{
    private IEnumerator _routine = null!;

    protected override void OnStarted() => _routine = Count();

    /// <summary>
    /// The first four frames log 0 to 3, the fifth "Finish1", the sixth "Finish2"; after that
    /// MoveNext returns false and does nothing.
    /// </summary>
    protected override void OnFrame() => _routine.MoveNext();

    private static IEnumerator Count()
    {
        for (var number = 0; number <= 3; number++)
        {
            EngineLog.Info($"GEt NUm : {number}");
            // Merely creates the inner enumerator; nobody advances it, so its lines are not
            // logged.
            yield return CountInside();
        }
        EngineLog.Info("Finish1");
        yield return null;
        EngineLog.Info("Finish2");
    }

    private static IEnumerator CountInside()
    {
        for (var number = 0; number <= 3; number++)
        {
            EngineLog.Info($"GEt NUm SUB : {number}");
            yield return null;
        }
    }
}
