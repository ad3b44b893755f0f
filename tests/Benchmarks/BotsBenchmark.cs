using Korvanth.Vashmere.Tests.Match;

namespace Benchmarks;

/// <summary>
/// How much each bot of a match costs. It is a complete client without a window. What never changes is made once for all clients, and a
/// match that was played before has already made it.
/// </summary>
public sealed class BotsBenchmark : IBenchmark
{
    private static readonly int Bots = BriefRun.IsOn ? 2 : 10;

    public string Name => "bots";

    public void Run(Results results)
    {
        using var former = Gather(2);
        var (memory, time) = (GC.GetTotalMemory(forceFullCollection: true), ProcessorTime.OfThisThread);
        using var match = Gather(Bots);
        time = ProcessorTime.OfThisThread - time;
        // They have loaded everything that they need in a round, and have seen each other for a while.
        match.Run(BriefRun.Times(30));
        memory = GC.GetTotalMemory(forceFullCollection: true) - memory;
        results.AtMost(0.4, "processor time until it plays, for each", time.TotalSeconds / Bots, "s");
        results.AlwaysAtMost(18, "memory", memory / 1e6 / Bots, "MB");
    }

    private static MatchBed Gather(int bots)
    {
        var match = new MatchBed(bots, "Defuse", "Saltgate") { IsPractice = true };
        for (var i = 0; i < bots; i++)
            match.Join(i);
        for (var i = 0; i < bots; i++)
            match.Choose(i, i % 2 == 0 ? Team.Ct : Team.Tr);
        match.Until(() => Enumerable.Range(0, bots).All(i => match.Player(i) != null));
        return match;
    }
}
