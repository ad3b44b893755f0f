using Korvanth.Vashmere.Player;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match;

/// <summary>
/// The base class of modes without rounds. They have a warm-up, a countdown, the match, the winners and the scoreboard. Dead players
/// respawn.
/// </summary>
public abstract class RoundlessController : GameController
{
    /// <summary>The length of the warm-up in seconds.</summary>
    [Field]
    private float _warmupDuration;

    /// <summary>The length of the countdown before the match in seconds.</summary>
    [Field]
    private float _startingDuration;

    /// <summary>How long the winners are shown, in seconds.</summary>
    [Field]
    private float _winnersDuration;

    /// <summary>How long the scoreboard is shown, in seconds.</summary>
    [Field]
    private float _statisticsDuration;

    /// <summary>The time between a death and the respawn, in seconds.</summary>
    [Field]
    private float _respawnTime;

    [Field]
    private MatchEnding _ending = null!;

    /// <summary>The points of the teams in this match.</summary>
    public TeamPoints TeamPoints { get; } = new();

    protected override StateRouter CreateStateRouter() =>
        _ending.Route(
            StateRouter
                .Create(WaitingForPlayers, next: Warmup)
                .Route(Warmup, Starting)
                .Route(Starting, Playing)
                .Route(Playing, Winners)
                .Route(Winners, Statistics)
        );

    protected override void RegisterStates(GameStateMachine machine)
    {
        machine.Register(new WaitingPlayersPhase());
        machine.Register(new WarmupState(_warmupDuration));
        machine.Register(new EndOfWarmupState(_startingDuration));
        machine.Register(CreatePlayState());
        machine.Register(CreateWinnersState(_winnersDuration));
        machine.Register(new StatisticsPhase(_statisticsDuration));
        _ending.Register(machine);
    }

    protected abstract IGameStateHandler CreatePlayState();

    protected virtual IGameStateHandler CreateWinnersState(double seconds) => new TeamWinnersState(seconds, Texts.Get("Deathmatch/Mvp"));

    protected override bool CanSpawnPlayer => CurrentStateId < Winners;

    protected override void OnTeamJoined()
    {
        base.OnTeamJoined();
        SpawnPlayer();
    }

    protected override void OnTeamChanged()
    {
        base.OnTeamChanged();
        if (PlayerController != null)
            KillLocalPlayer();
        else
            SpawnPlayer();
    }

    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        Spawner.StartUntouchableTimeout();
    }

    protected override IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage)
    {
        yield return Cameras.ShowKillerEffect(hit.Shooter);
        Display.WhoKillView.Show(hit, takenDamage, givenDamage);
        yield return Respawn(_respawnTime);
    }

    protected override IEnumerator CreateSuicideRoutine() => Respawn(_respawnTime);

    /// <summary>Nothing of the warm-up is left when the match begins.</summary>
    private sealed class EndOfWarmupState(double seconds) : StartingGameState(seconds)
    {
        public override Hashtable Init()
        {
            GameController.Instance.RecreateRoundManagers();
            return base.Init();
        }

        protected override void OnEnter() => GameController.Instance.ClearTraces();
    }
}
