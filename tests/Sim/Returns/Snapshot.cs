/*
 * Captures what two players and the room look like at one moment, so that a moment before an
 * interruption can be set against one after it. The constructor reads both standings and the team
 * scores, and Compare is called on the later snapshot with the earlier one as its argument. It
 * adds differences in exits, scores and view to those that Standing finds.
 */
using Korvanth.Vashmere.Match;

namespace Sim;

/// <summary>The twins and the room at one moment.</summary>
internal sealed class Snapshot
{
    private readonly Standing _returner;
    private readonly Standing _stayer;
    private readonly Dictionary<Team, int> _scores;

    public Snapshot(Stage stage, Cast cast)
    {
        (_returner, _stayer) = (Standing.Of(stage, cast.Returner), Standing.Of(stage, cast.Stayer));
        _scores = new[] { Team.Ct, Team.Tr }.ToDictionary(
            team => team,
            team => stage[cast.Stayer].Do(() => PhotonNetwork.room?.GetTeamScore(team) ?? 0)
        );
    }

    /// <param name="mayBeDead">Whether the returner has missed the beginning of the round, and watches it.</param>
    /// <param name="points">The points that the teams must have got since, or null if nobody knows.</param>
    public Difference[] Compare(Snapshot before, Dictionary<Team, int?> points, bool mayBeDead, Stage stage, Cast cast)
    {
        // Without a twin, the returner's own earlier standing serves as both of the other's, so
        // each sum must have grown by 0 and each thing must be as before.
        if (cast.IsAlone)
            return [.. Standing.Compare(before._returner, _returner, before._returner, before._returner)];
        var differences = Standing.Compare(before._returner, _returner, before._stayer, _stayer).ToList();
        if (mayBeDead && !stage.IsAlive(cast.Returner))
            differences.RemoveAll(one => one.Kind == Standing.Life);
        if (stage.Exit(cast.Returner) is var exit && exit != stage.Exit(cast.Stayer))
            differences.Add(new("exit", $"{exit ?? "none"} instead of {stage.Exit(cast.Stayer) ?? "none"}"));
        // Scores and view are read through the stayer's client, so they mean nothing while it is
        // not back.
        if (!stage.IsBack(cast.Stayer))
            return [.. differences];
        // A team whose points are null is skipped. With 3 before, 5 now and 1 expected, the text
        // is "+2 instead of +1".
        foreach (var (team, earned) in points)
            if (earned is { } expected && _scores[team] - before._scores[team] is var got && got != expected)
                differences.Add(new("team score", $"{got:+0;-0;0} instead of {expected:+0;-0;0} for {team}"));
        if (Sight.Compare(stage.Bed, cast.Stayer, cast.Returner) is { Length: > 0 } facts)
            differences.Add(new("view of the room", $"{facts.Length} facts, such as {facts[0]}"));
        return [.. differences];
    }
}
