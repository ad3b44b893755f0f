using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Game.UI.TeamSelect;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>
/// Rounds with a bomb. The raiders plant it at one of two sites, the guards prevent that or defuse it. The team that wins
/// more than half of all rounds wins the match. The other files of this class handle the bomb and the money.
/// </summary>
public partial class DefuseController : GameController
{
    private const float SpawnProtection = 3;

    /// <summary>The room accepts new characters for three seconds after the beginning of the fight. They need some time to get there.</summary>
    private const double LateSpawnSeconds = 2;

    /// <summary>In seconds. A round usually begins this late at most, because a raider must have the bomb.</summary>
    private const double UsualDelay = 1;

    /// <summary>Seconds by which a player can seem to have appeared before the round, because clocks differ. Their last life began earlier.</summary>
    private const double ClockTolerance = 5;

    /// <summary>The length of the warm-up in seconds.</summary>
    [Field]
    private int _warmupTime;

    /// <summary>The length of the countdown before the first round in seconds.</summary>
    [Field]
    private int _startingTime;

    /// <summary>The time at the start of a round in which players buy weapons and cannot move, in seconds.</summary>
    [Field]
    private int _roundStartingTime;

    /// <summary>The time to plant the bomb, in seconds.</summary>
    [Field]
    private int _roundRunningTime;

    /// <summary>How long the result of a round is shown, in seconds.</summary>
    [Field]
    private int _roundEndingTime;

    /// <summary>How long the result of the match is shown, in seconds.</summary>
    [Field]
    private int _statisticsTime;

    /// <summary>How long a dead player sees their killer, in seconds.</summary>
    [Field]
    private float _whoKillViewTime;

    /// <summary>The number of rounds. The match ends earlier when a team has won more than half of them.</summary>
    [Field]
    private int _roundsCount;

    [Field]
    private WeaponId _trDefaultPistolId = WeaponId.G22;

    [Field]
    private WeaponId _ctDefaultPistolId = WeaponId.USP;

    /// <summary>The radio messages and sounds of a round.</summary>
    [Field]
    private DefuseSoundEvents _defuseSoundEvents = new();

    [Field]
    private MatchEnding _ending = null!;

    private readonly List<SavedWeapon> _savedWeapons = [];
    private Routine? _spawning;
    private bool _mayBeLate;

    /// <summary>The team of a player who could not play the last round, because they had no connection when it began.</summary>
    private Team? _teamOfMissedRound;

    protected int WarmupTime => _warmupTime;
    protected int StartingTime => _startingTime;
    protected int RoundStartingTime => _roundStartingTime;
    protected int RoundRunningTime => _roundRunningTime;
    protected int RoundEndingTime => _roundEndingTime;
    protected int StatisticsTime => _statisticsTime;
    protected MatchEnding Ending => _ending;

    /// <summary>The length of the announcement of a defused bomb in seconds.</summary>
    protected float DefusedCallLength => GetSoundEventLength(_defuseSoundEvents.BombHasBeenDefused);

    public override int MaxRounds => _roundsCount;

    protected override StateRouter CreateStateRouter() =>
        _ending.Route(
            StateRouter
                .Create(WaitingForPlayers, next: Warmup)
                .Route(Warmup, Starting)
                .Route(Starting, RoundStarting)
                .Route(RoundStarting, RoundPlaying)
                .Route(RoundPlaying, RouteAfterRoundRunning)
                .Route(BombPlanted, RoundEnd)
                .Route(RoundEnd, RouteAfterRoundEnd)
        );

    protected override void RegisterStates(GameStateMachine machine)
    {
        machine.Register(new WaitingPlayersPhase());
        machine.Register(new WarmupState(_warmupTime));
        machine.Register(new StartingGameState(_startingTime));
        machine.Register(new RoundStartingState(_roundStartingTime, isRanked: false));
        machine.Register(new DefuseRoundPhase(_roundRunningTime));
        machine.Register(new BombPlantedState(DefusedCallLength));
        machine.Register(new DefuseRoundEndPhase(_roundEndingTime));
        machine.Register(new TeamScoreResultsPhase(_statisticsTime));
        _ending.Register(machine);
    }

    /// <summary>If the bomb was planted in time, the match continues with it. Otherwise the round is over.</summary>
    protected virtual byte RouteAfterRoundRunning() => IsBombPlanted() ? BombPlanted : RoundEnd;

    protected virtual byte RouteAfterRoundEnd() => IsMatchWon() ? Statistics : RoundStarting;

    public bool IsMatchWon()
    {
        var room = PhotonNetwork.room!;
        return Math.Max(room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr)) > _roundsCount / 2;
    }

    /// <summary>Whether it is a warm-up state, in which players have the maximum money.</summary>
    protected virtual bool IsWarmupState(IGameStateHandler? state) => state is { Id: WaitingForPlayers or Warmup };

    public virtual bool BothTeamsActive() => HasAppeared(Team.Ct) && HasAppeared(Team.Tr);

    /// <summary>
    /// Whether the team has a connected player who has appeared in this round. Somebody who is just coming back needs a moment for that, and
    /// would otherwise lose the round before it begins.
    /// </summary>
    public bool HasAppeared(Team team)
    {
        var start = PhotonNetwork.room!.GetRoundStartTime() - ClockTolerance;
        return PhotonNetwork
            .playerList.GetByTeamEnumerable(team)
            .Any(player => !player.IsInactive && !player.IsDead() && player.GetSpawnTime() > start);
    }

    public override void OnGameInit()
    {
        base.OnGameInit();
        Display.ShowTeamScores();
        PayRounds();
    }

    public override void OnGameStateChanged(IGameStateHandler state)
    {
        base.OnGameStateChanged(state);
        if (IsWarmupState(state))
            GetLocalPlayer().SetMoney(_maxMoney);
        // A player who joins after the beginning of the first round has no money yet.
        if (state.Id > Starting && !FirstRoundProperty.IsSet(GetLocalPlayer()))
        {
            FirstRoundProperty.Setup(GetLocalPlayer(), _startMoney);
            GetLocalPlayer().SetPaidRounds(PhotonNetwork.room!.GetRoundResults().Length);
        }
    }

    protected override ISpawnPointProvider CreateSpawnPointProvider() => new DefuseSpawnPointProvider();

    protected override WeaponId[] GetWeaponIds() =>
        [.. base.GetWeaponIds(), .. WeaponResources.GetGrenadeWeaponIds(), WeaponId.Bomb, WeaponId.DefuseKit];

    protected override WeaponId[] GetBuyWeaponIds() => [.. base.GetWeaponIds(), .. WeaponResources.GetGrenadeWeaponIds()];

    protected override void InitManagers()
    {
        NetSyncFlags.ForceFullSync = true;
        base.InitManagers();
    }

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        foreach (var sound in _defuseSoundEvents.All)
            LoadSoundEvent(sound);
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        Display.TeamGameStatsView.Show();
        Display.StatisticsView.SetStateIconProvider(GetStatisticsIcon);
        Display.RadarView.PlayerDrawer = _radarBombDrawer;
        Display.AddComponent(GameHud.GetView<BombOwnerIndicator>());
        if (Shop == null)
            return;
        Display.StatisticsView.ShowMoney = true;
        Display.AddComponent(GameHud.GetView<MoneyView>());
        WeaponBuyHud.Instance!.SetMoneyVisible(true);
    }

    /// <summary>Called on every client at the start of a round.</summary>
    public virtual void OnRoundStart()
    {
        var isFirst = PhotonNetwork.room!.GetRound() == 1;
        if (isFirst)
            GetLocalPlayer().SetMoney(_startMoney);
        _plantedBombDrawer.Hide();
        if (PlayerController != null && !isFirst)
            SaveWeapons();
        // Players who have missed a round still have what they had before, unless they have changed the team.
        else if (_teamOfMissedRound != GetLocalTeam() || isFirst)
            ClearSavedWeapons();
        _teamOfMissedRound = null;
        SpawnForRound();
    }

    /// <summary>
    /// Spawns the player for the new round. After an interrupted connection, everything that they have missed comes first. If the fight has
    /// begun without them, the room no longer accepts a new character, and they wait for the next round.
    /// </summary>
    protected void SpawnForRound()
    {
        StopRoutine(_spawning);
        if (PhotonNetwork.isCatchingUp)
            _spawning = StartRoutine(SpawnLate());
        else
            SpawnPlayer();
    }

    private IEnumerator SpawnLate()
    {
        while (!PhotonNetwork.inRoom || PhotonNetwork.isCatchingUp)
            yield return null;
        _mayBeLate = CurrentStateId == FirstOfFight && GameRpcHelper.GetElapsedTime() < LateSpawnSeconds;
        if (CanSpawnPlayer)
            SpawnPlayer();
        else if (CurrentStateId is RoundPlaying or BombPlanted)
            WaitForNextRound();
        _mayBeLate = false;
    }

    private void WaitForNextRound()
    {
        _teamOfMissedRound = GetLocalTeam();
        if (PlayerController != null)
            PlayerController.Life.SendEndLostLife();
        else if (!IsDying && GetLocalTeam() is Team.Ct or Team.Tr)
            Spectate();
    }

    /// <summary>The state after the start of a round.</summary>
    protected virtual byte FirstOfFight => RoundPlaying;

    /// <summary>Players who survive a round keep their weapons, except the bomb and a grenade that they have just thrown.</summary>
    protected virtual void SaveWeapons()
    {
        _savedWeapons.Clear();
        foreach (var weapon in PlayerController!.Weaponry.GetWeapons())
            if (weapon.WeaponId != WeaponId.Bomb && weapon is not GrenadeController { IsThrown: true })
                _savedWeapons.Add(new SavedWeapon(weapon.WeaponId, weapon.OwnerId, weapon.SkinId));
    }

    protected virtual void ClearSavedWeapons() => _savedWeapons.Clear();

    /// <summary>Gives back the saved weapons, and at least a pistol.</summary>
    protected virtual void SetSavedWeapons()
    {
        if (!_savedWeapons.Exists(weapon => weapon.WeaponId.GetGunType() == GunType.Pistol))
        {
            var pistol = GetLocalTeam() == Team.Tr ? _trDefaultPistolId : _ctDefaultPistolId;
            var skin = WeaponManager.Instance.GetEquippedSkinId(pistol);
            _savedWeapons.Add(new SavedWeapon(pistol, GetLocalPlayer().actorID, skin));
        }
        foreach (var weapon in _savedWeapons)
            SetPlayerWeapon(weapon);
        var weaponry = PlayerController!.Weaponry;
        weaponry.SwitchToSlot(weaponry.IsSlotEmpty(1) ? (byte)2 : (byte)1);
        _savedWeapons.Clear();
    }

    protected override bool CanSpawnPlayer =>
        _mayBeLate || CurrentStateId is WaitingForPlayers or Warmup or RoomFill or Starting or RoundStarting;

    protected override void ConfigureSpawner(PlayerSpawner spawner) => spawner.UntouchableSeconds = SpawnProtection;

    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        SetSavedWeapons();
        GiveBombToBomber();
        GiveCtDefuseItem();
        Shop?.StartWeaponBuyTime(PhotonNetwork.room!.GetRound() == 0 ? PhotonNetwork.time : GetRoundStart(), _weaponBuyTime);
    }

    /// <summary>
    /// When the round began, by the room's clock. If the fight has to wait for a team, the round counts as begun later. Otherwise that team could
    /// not buy, and a bomb that is planted in the last seconds would not count.
    /// </summary>
    public double GetRoundStart()
    {
        var start = PhotonNetwork.room!.GetRoundStartTime();
        var delay = PhotonNetwork.time - start - _roundStartingTime;
        return CurrentStateId == RoundStarting && delay > UsualDelay ? start + delay : start;
    }

    protected override void OnTeamJoined()
    {
        base.OnTeamJoined();
        RespawnOrSpectate();
    }

    protected override void OnTeamChanged()
    {
        base.OnTeamChanged();
        if (PlayerController != null)
            KillLocalPlayer();
        else
            RespawnOrSpectate();
    }

    protected override IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage)
    {
        if (hit.Weapon.Id == WeaponId.Bomb)
        {
            yield return Cameras.ShowKillerTransformEffect(BombManager.Instance.GetBombTransform());
            yield break;
        }
        yield return Cameras.ShowKillerEffect(hit.Shooter);
        Display.WhoKillView.Show(hit, takenDamage, givenDamage);
        yield return new WaitSeconds(_whoKillViewTime);
        // That would close the page with the teams before the player has chosen one.
        while (TeamSelectHud.Instance!.IsOpened)
            yield return null;
        RespawnOrSpectate();
    }

    protected override IEnumerator CreateSuicideRoutine()
    {
        RespawnOrSpectate();
        yield break;
    }

    protected void RespawnOrSpectate()
    {
        if (CanSpawnPlayer)
        {
            SpawnPlayer();
            return;
        }
        Display.ScreenshotView.Hide();
        Display.WhoKillView.Hide();
        Spectate();
    }

    /// <summary>Watches a teammate. That begins only during a round. Who already watches and changes the team goes on with the new one.</summary>
    protected void Spectate()
    {
        if (CurrentStateId is RoundPlaying or BombPlanted || SpectatorHud.Instance!.IsOpened)
            ShowSpectatorHud();
        else
            OnSpectatorHudAction();
    }
}
