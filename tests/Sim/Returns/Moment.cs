using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Something that happens while a player has no connection, or just before or after.</summary>
/// <param name="Name">Follows "around".</param>
/// <param name="Happen">Takes no time.</param>
internal sealed record Moment(string Name, Action<Stage, Cast> Happen)
{
    private static readonly Moment _ownKill = new("their own kill", (_, cast) => KillTwoRivals(cast)) { NeedsConnection = true };
    private static readonly Moment _ownDeath = new("their own death", (_, cast) => KillTwins(cast));
    private static readonly Moment _friendsKill = new("a teammate's kill", (_, cast) => cast.Kill(cast.Friend, cast.Rivals[1]));
    private static readonly Moment _roundEnd = new("the round's end", (_, cast) => cast.EndRound());
    private static readonly Moment _roundStart = Next("the next round's start", Nothing);
    private static readonly Moment _bomb = new("the planted bomb", (_, cast) => cast.Plant())
    {
        Prepare = (stage, cast, _) =>
        {
            PrepareBomb(stage, cast);
            cast.GoToSite();
        },
        Work = (3, cast => cast.BeginToPlant()),
    };

    private static readonly Moment _defusal = new("the defused bomb", (_, cast) => cast.EndDefusal())
    {
        Prepare = (stage, cast, _) =>
        {
            PrepareBomb(stage, cast);
            cast.GoToBomb();
        },
        Work = (5.3, cast => cast.BeginToDefuse()),
    };

    private static readonly Moment _explosion = new("the explosion", Nothing)
    {
        Prepare = (stage, cast, seconds) =>
        {
            PrepareBomb(stage, cast);
            cast.AwaitExplosion(seconds);
        },
    };

    private static readonly Moment _bomberDeath = DeathOf("the player with the bomb", cast => cast.GetBomb()) with { Side = Team.Tr };
    private static readonly Moment _flagCarrierDeath = DeathOf("the player with the flag", cast => cast.TakeFlag(cast.Returner));

    /// <summary>The hat brings the returner points until their death.</summary>
    private static readonly Moment _santaDeath = DeathOf("the player with the hat", cast => cast.TakeHat(cast.Returner)) with
    {
        HasOwnScore = true,
    };

    private static readonly Moment _restart = _roundEnd with { Name = "a restart of the game and the round's end", Restarts = true };

    private static readonly Moment _halfTime = Next(
        "half-time",
        (stage, _) => stage.Publish(() => new() { [MatchKeys.Round] = GameController.Instance.MaxRounds / 2 })
    );

    private static readonly Moment _lastRoundEnd = new("the last round's end", (_, cast) => cast.EndRound())
    {
        Prepare = (stage, cast, _) => BeginLastRound(stage, cast),
        EndsMatch = true,
    };

    private static readonly Moment _results = Next("the results", BeginLastRound) with { EndsMatch = true };
    private static readonly Moment _nothing = new("nothing", Nothing);
    private static readonly Moment _matchEnd = new("the match's end", (stage, _) => stage.End()) { EndsMatch = true };

    /// <summary>The player does it themselves, so it can only happen before the interruption.</summary>
    public bool NeedsConnection { get; private init; }

    /// <summary>No other moment can follow.</summary>
    public bool EndsMatch { get; private init; }

    /// <summary>The team of the returner. None if it does not matter.</summary>
    public Team Side { get; private init; }

    /// <summary>Only the returner gets points.</summary>
    public bool HasOwnScore { get; private init; }

    /// <summary>The returner does not only lose the connection, but starts the game again.</summary>
    public bool Restarts { get; private init; }

    /// <summary>What begins some seconds before the moment and leads to it.</summary>
    public (double Seconds, Action<Cast> Begin) Work { get; private init; } = (0, _ => { });

    /// <summary>Takes some time before the interruption. The number is the seconds until the moment.</summary>
    public Action<Stage, Cast, double> Prepare { get; private init; } = (_, _, _) => { };

    public static Moment[] Of(Stage stage)
    {
        if (stage.Mode == ModeNames.Training)
            return [_nothing];
        Moment[] own = stage.Mode switch
        {
            ModeNames.Defuse => [_roundEnd, _roundStart, _bomb, _defusal, _bomberDeath, _explosion],
            // Raiders begin beside the bomb. It does not hurt players who have no connection when it explodes.
            ModeNames.Escalation => [_roundEnd, _roundStart, _defusal, _explosion with { Side = Team.Ct }],
            _ when stage.KeepsPlaces => [_restart, _roundEnd, _halfTime, _bomb, _roundStart, _defusal],
            ModeNames.RankedDefuse or ModeNames.ClanRankedDefuse => [_roundEnd, _halfTime, _bomb, _roundStart, _explosion],
            ModeNames.CaptureTheFlag => [Of("a flag", (cast, i) => cast.BringFlag(i), (cast, i) => cast.Capture(i)), _flagCarrierDeath],
            ModeNames.PumpkinMayhem => [Of("a pumpkin", (cast, i) => cast.GoToGate(i), (cast, i) => cast.ThrowPumpkin(i))],
            ModeNames.KingOfTheHill => [Of("a taken hill", (cast, i) => cast.GoAboveHill(i), (cast, i) => cast.Land(i))],
            ModeNames.WinterHat => [_santaDeath, Of("the hat", (cast, i) => cast.GoAboveHat(i), (cast, i) => cast.Land(i))],
            _ => [],
        };
        return [.. own, _ownKill, _ownDeath, _friendsKill];
    }

    /// <summary>The moments that can be the last ones of a match.</summary>
    public static Moment[] EndsOf(Stage stage) =>
        stage.HasRounds ? [_lastRoundEnd, _results]
        : stage.Mode == ModeNames.Training ? [_nothing]
        : [_matchEnd];

    /// <summary>A moment of the friend or of a rival.</summary>
    private static Moment Of(string name, Action<Cast, int> prepare, Action<Cast, int> happen) =>
        new(name, (_, cast) => happen(cast, cast.Actor)) { Prepare = (_, cast, _) => prepare(cast, cast.Actor) };

    /// <summary>A moment that the clock brings after the end of a round.</summary>
    /// <param name="prepare">Takes place during the round.</param>
    private static Moment Next(string name, Action<Stage, Cast> prepare) =>
        new(name, Nothing)
        {
            Prepare = (stage, cast, seconds) =>
            {
                prepare(stage, cast);
                cast.EndRound();
                stage.Until(() => stage.State(cast.Stayer) == RoundEnd, "the round goes on", 5);
                stage.Run(0.3);
                stage.Hurry(seconds);
            },
        };

    /// <summary>The returner and the stayer die, and the returner drops something.</summary>
    private static Moment DeathOf(string name, Action<Cast> prepare) =>
        new($"the death of {name}", (_, cast) => KillTwins(cast)) { Prepare = (_, cast, _) => prepare(cast) };

    /// <summary>Plays rounds until somebody has the bomb who can plant it.</summary>
    private static void PrepareBomb(Stage stage, Cast cast)
    {
        for (; stage.Mode != ModeNames.Escalation && !cast.CanPlant; stage.ReachFight())
            cast.PassRound();
    }

    private static void Nothing(Stage stage, Cast cast) { }

    /// <summary>Each of the two kills a rival of their own. The third one lives, so that the round goes on.</summary>
    private static void KillTwoRivals(Cast cast)
    {
        cast.Kill(cast.Returner, cast.Rivals[1]);
        cast.Kill(cast.Stayer, cast.Rivals[2]);
    }

    private static void KillTwins(Cast cast)
    {
        foreach (var twin in cast.Twins)
            cast.Kill(cast.Rivals[0], twin);
    }

    /// <summary>Whoever wins the present round wins the match.</summary>
    private static void BeginLastRound(Stage stage, Cast cast)
    {
        var half = stage[cast.Stayer].Do(() => GameController.Instance.MaxRounds / 2);
        if (stage.KeepsPlaces)
            stage.PlayRounds(cast, half);
        else
            stage.Publish(() => new() { [MatchKeys.CtScore] = half, [MatchKeys.TrScore] = half });
    }
}
