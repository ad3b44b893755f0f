using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Who loses the connection, and for how long.</summary>
/// <param name="Until">Seconds from the first interruption to the moment. Negative if the moment comes first.</param>
/// <param name="Cuts">Begin and end of each interruption, in seconds after the first one began.</param>
internal sealed record Interruption(Moment Moment, double Until, (int Player, double From, double To)[] Cuts)
{
    /// <summary>Seconds in which a player who is back must have caught up.</summary>
    private const double Patience = 14;

    private const double LongestWayBack = 25;

    /// <summary>In this time, the stayer gets their rewards.</summary>
    private const double RewardSeconds = 3;
    private const int Money = 3000;
    private const int SpentRounds = 5;

    public override string ToString() =>
        $"around {Moment.Name} (after {Until:0.0} s): "
        + string.Join(
            ", ",
            Cuts.Select(cut => $"player {cut.Player} {(cut.From > 0 ? $"after {cut.From:0.0} s " : "")}for {cut.To - cut.From:0.0} s")
        );

    /// <summary>Returns what the returner and the stayer do not have in common.</summary>
    public Difference[] Play(Stage stage, Cast cast)
    {
        // Everybody must know what has just happened.
        stage.Run(0.3);
        stage.ReachFight();
        Equip(stage, cast);
        Moment.Prepare(stage, cast, Math.Max(Until, 0.2));
        stage.Run(0.2);
        cast.TakePoints(Team.Ct);
        cast.TakePoints(Team.Tr);
        var before = new Snapshot(stage, cast);
        Run(stage, cast);
        stage.Until(
            () => Cuts.All(cut => stage.IsBack(cut.Player) || stage.Exit(cut.Player) != null),
            "not everybody is back",
            LongestWayBack
        );
        // Experience and rewards come after the results.
        if (Moment.EndsMatch)
        {
            stage.Until(() => stage.State(cast.Stayer) >= Reward || stage.Exit(cast.Stayer) != null, "the match does not end");
            stage.Run(RewardSeconds);
        }
        var points = new[] { Team.Ct, Team.Tr }.ToDictionary(team => team, cast.TakePoints);
        var differences = Compare([]);
        for (var end = stage.Now + Patience; differences.Length > 0 && stage.Now < end; differences = Compare(differences))
            stage.Run(0.5);
        // What changes just now can be different for a moment.
        for (var look = 0; look < 4 && differences.Length > 0; look++)
        {
            stage.Run(0.5);
            differences = [.. Compare(differences).IntersectBy(differences.Select(one => one.Kind), one => one.Kind)];
        }
        return differences;

        Difference[] Compare(Difference[] last)
        {
            // Then the players forget the match, one by one.
            if (cast.Twins.Any(stage.IsInNextMatch))
                return last;
            var mayBeDead = Moment.Restarts || stage.HasMissedRound(cast.Returner);
            var found = new Snapshot(stage, cast).Compare(before, points, mayBeDead, stage, cast);
            // A restart ends the returner's life, and their weapons are gone with it.
            var own =
                Moment.Restarts ? Standing.Belongings
                : Moment.HasOwnScore ? [Standing.Score]
                : [];
            return Array.FindAll(found, one => !own.Contains(one.Kind));
        }
    }

    /// <summary>Gives the twins the same, so that they can be compared.</summary>
    private static void Equip(Stage stage, Cast cast)
    {
        var score = stage[cast.Stayer].Do(() => PhotonNetwork.player.GetScore());
        foreach (var twin in cast.Twins)
            stage[twin]
                .Do(() =>
                {
                    // In an arms race, it is the level.
                    if (stage.Mode != ModeNames.ArmsRace)
                        PhotonNetwork.player.AddScore(score - PhotonNetwork.player.GetScore());
                    var (match, player) = (GameController.Instance, GameController.Instance.PlayerController!);
                    if (match.Shop is DefuseShop)
                        PhotonNetwork.player.SetMoney(Money);
                    if (stage.HasRounds)
                        match.SetPlayerWeapon(WeaponId.AKR);
                    else
                        // The player gets it again in each life.
                        match.Shop?.SelectWeapon(match.GetWeaponParameters(WeaponId.AKR));
                    for (var shots = 0; shots < SpentRounds; shots++)
                        (player.Weaponry.CurrentWeapon as GunController)?.Rounds.Fire();
                });
        foreach (var twin in cast.IsAlone ? [] : cast.Twins)
            cast.Shoot(cast.Rivals[0], twin, BipedBone.Spine2, damage: 20);
        stage.Run(0.5);
    }

    /// <summary>Pulls and plugs the cables, with the moment in between.</summary>
    private void Run(Stage stage, Cast cast)
    {
        var steps = new List<(double At, Action Do)>
        {
            (Until - Moment.Work.Seconds, () => Moment.Work.Begin(cast)),
            (Until, () => Moment.Happen(stage, cast)),
        };
        foreach (var (player, from, to) in Cuts)
        {
            var isRestart = Moment.Restarts && player == cast.Returner;
            steps.Add((from, () => (isRestart ? stage.Restart : (Action<int>)stage.Unplug)(player)));
            steps.Add((to, () => (isRestart ? stage.Join : (Action<int>)stage.PlugIn)(player)));
        }
        var start = stage.Now - Math.Min(0, steps.Min(step => step.At));
        foreach (var (at, action) in steps.OrderBy(step => step.At))
        {
            stage.Run(Math.Max(0, start + at - stage.Now));
            action();
        }
    }
}
