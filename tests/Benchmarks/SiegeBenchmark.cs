namespace Benchmarks;

/// <summary>What one hostile connection costs a server with a hundred rooms.</summary>
public sealed class SiegeBenchmark : IBenchmark
{
    public string Name => "siege";

    public void Run(Results results)
    {
        EngineLog.Enabled = false;
        var siege = new RoomAttack(1).AmongRooms(BriefRun.Times(100), BriefRun.IsOn ? TimeSpan.FromSeconds(1) : Siege.Duration);
        results.AlwaysAtMost(0, "hostile connection among 100 rooms: events missed", siege.Missed, "");
        results.AlwaysAtMost(0, "  players lost", siege.Lost, "");
        results.AlwaysAtMost(0, "  rooms left behind", siege.RoomsLeft, "");
        results.Add("  he was thrown out", siege.Cuts, "times");
        results.Add("  step of the server without him", siege.CalmStep, "ms");
        results.AtMost(siege.CalmStep + 1, "  with him", siege.Step, "ms");
        results.AtMost(30, "  the longest", siege.LongestStep, "ms");
    }
}
