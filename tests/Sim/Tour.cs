/*
 * Lets one player walk from waypoint to waypoint, and reports those he does not reach in time.
 * Walk sets the goal of a Tourist and steps the bench. Tourist offers itself as the source of
 * input in each frame, steers towards the goal and sets it to null on arrival, which is how Walk
 * learns of it.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Workshop.Levels;

namespace Sim;

/// <summary>A single player who walks through a level to find places where players get stuck.</summary>
internal static class Tour
{
    private const double LongestWalk = 40;

    /// <summary>The next waypoint is this many numbers further, so that the paths cross the whole level.</summary>
    private const int Stride = 17;

    /// <returns>1 if a waypoint could not be reached.</returns>
    public static int Walk(TextWriter output, string level, int step)
    {
        using var bed = new MatchBed(1, "DeathMatch", level) { IsPractice = true };
        bed.Bench.FrameTime = 1 / 30.0;
        bed.Join(0);
        bed.Choose(0, Team.Ct);
        bed.Until(() => bed.Player(0) != null);
        var tourist = bed[0].Do(() => new SceneObject("Tourist", typeof(Tourist)).GetComponent<Tourist>()!);
        // A step of 3 takes the points 0, 3, 6 and so on. It must not be 0.
        var goals = bed[0].Do(() => Scenes.FindFirst<WayPoints>()!.Guide.Points.Where((_, i) => i % step == 0).ToArray());
        var failed = 0;
        for (var i = 0; i < goals.Length; i++)
        {
            // With 50 goals the order is 0, 17, 34, 1, 18. Each comes once, because 17 and 50 have
            // no common divisor.
            bed[0].Do(() => tourist.Goal = goals[i * Stride % goals.Length]);
            var time = 0.0;
            for (; time < LongestWalk && tourist.Goal != null; time += bed.Bench.FrameTime)
                bed.Bench.Step();
            // After a failure, the next walk begins where he stands now, since nothing takes him
            // back.
            if (tourist.Goal is not { } missed)
                continue;
            failed++;
            output.WriteLine($"Stuck at {bed.Player(0)?.Transform.Position:0.0} on the way to {missed:0.0}");
        }
        output.WriteLine($"{level}: {goals.Length} ways, {failed} of them never ended");
        return failed > 0 ? 1 : 0;
    }
}

internal sealed class Tourist : Component, IInputSimulator
{
    private readonly PracticeBody _body = new();
    private LevelWays? _ways;

    /// <summary>Null after it was reached.</summary>
    public Vector3? Goal { get; set; }

    protected override void OnFrame() => PlayerControls.Instance?.SetSimulator(this);

    public PlayerInput ReadInput()
    {
        _body.Rest();
        var player = PlayerManager.Instance.LocalPlayer;
        if (player == null || Goal is not { } goal)
            return _body.Input;
        // Made at the first goal, when the scene is certainly there, and kept for the later ones.
        _ways ??= new LevelWays(Scenes.FindFirst<WayPoints>()!.Guide);
        if (_body.GoTo(player, goal, _ways))
            Goal = null;
        return _body.Input;
    }
}
