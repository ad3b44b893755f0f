using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>
/// Defusal for a rank: armour and kits have their price and are kept like weapons, and the sides change at half-time. In public rooms the
/// room's server puts the teams together, begins the match, settles it and rates the players; among friends one plays it like any other.
/// </summary>
public class RankedDefuseController : DefuseController
{
    /// <summary>Seconds of the countdown before the teams change sides.</summary>
    [Field]
    private float _teamSwapDuration;

    /// <summary>Seconds in which the new sides are shown.</summary>
    [Field]
    private float _teamSwapEndDuration;

    /// <summary>Seconds in which the match waits for missing players.</summary>
    [Field]
    private float _waitingForRoomFillTime;

    /// <summary>Seconds that the server has to rate the match.</summary>
    [Field]
    private float _matchEndRequestDuration;

    /// <summary>Seconds in which players read why the match has failed.</summary>
    [Field]
    private float _gameFailedDuration;

    /// <summary>Seconds in which the new rank is shown.</summary>
    [Field]
    private float _rankAssignmentDuration;

    private bool _savedDefuseKit;
    private bool _isTeamSwapConsumed;

    private static bool IsPublic => PhotonNetwork.room!.GetGameType() == GameType.Public;

    private int HalfTime => MaxRounds / 2;

    // ---- its states ----

    protected override StateRouter CreateStateRouter() =>
        StateRouter
            .Create(WaitingForPlayers, next: RoomFill)
            .Route(RoomFill, Warmup)
            .Route(Warmup, Starting)
            .Route(Starting, () => IsPublic ? StartHold : RoundStarting)
            .Route(StartHold, RoundStarting)
            .Route(Failed, Terminal)
            .Route(RoundStarting, RoundPlaying)
            .Route(RoundPlaying, RouteAfterRoundRunning)
            .Route(BombPlanted, RoundEnd)
            .Route(RoundEnd, RouteAfterRoundEnd)
            .Route(SwapCountdown, () => IsPublic ? SwapHold : TeamSwap)
            .Route(SwapHold, TeamSwap)
            .Route(TeamSwap, RouteAfterTeamSwap)
            .Route(SwapEnd, RoundStarting)
            .Route(EndRequest, Statistics)
            .Route(Statistics, () => IsPublic ? RankAssignment : Terminal)
            .Route(RankAssignment, LevelUp)
            .Route(LevelUp, Reward)
            .Route(Reward, Terminal);

    protected override void RegisterStates(GameStateMachine machine)
    {
        machine.Register(new WaitingPlayersPhase());
        machine.Register(new RoomFillWarmupPhase(_waitingForRoomFillTime, WarmupTime));
        machine.Register(new WarmupState(WarmupTime));
        machine.Register(new RankedStartingGameState(StartingTime, MaxRounds));
        machine.Register(new PublicMatchHoldState(seconds: 1));
        machine.Register(new RoundStartingState(RoundStartingTime, isRanked: true));
        machine.Register(new RankedDefuseRoundPhase(RoundRunningTime));
        machine.Register(new BombPlantedState(DefusedCallLength));
        machine.Register(new DefuseRoundEndPhase(RoundEndingTime));
        machine.Register(new TeamSwapCountdownState(_teamSwapDuration));
        machine.Register(new TeamSwapWaitState());
        machine.Register(new TeamSwapState(seconds: 1, GetStartMoney(), keepTeams: true));
        machine.Register(new TeamSwapEndPhase(_teamSwapEndDuration));
        machine.Register(new MatchEndRequestState(_matchEndRequestDuration));
        machine.Register(CreateStatisticsState(StatisticsTime));
        machine.Register(new GameFailedPhase(_gameFailedDuration));
        machine.Register(CreateRankAssignmentState(_rankAssignmentDuration));
        Ending.RegisterRewards(machine, isRanked: true);
    }

    protected virtual IGameStateHandler CreateStatisticsState(double seconds) => new RankedStatisticsState(seconds);

    protected virtual IGameStateHandler CreateRankAssignmentState(double seconds) => new RankAssignmentPhase(seconds);

    protected override byte RouteAfterRoundEnd()
    {
        if (IsMatchWon())
            return IsPublic ? EndRequest : Statistics;
        return PhotonNetwork.room!.GetRound() == HalfTime ? SwapCountdown : RoundStarting;
    }

    private byte RouteAfterTeamSwap()
    {
        OnTeamsSwapped();
        return SwapEnd;
    }

    /// <summary>On the master, once the sides have changed.</summary>
    protected virtual void OnTeamsSwapped() { }

    protected override bool IsWarmupState(IGameStateHandler? state) => base.IsWarmupState(state) || state is { Id: RoomFill };

    // ---- who plays where ----

    public override bool KeepsPlaceOfLeavers => IsPublic;

    protected override bool CanSpawnPlayer => CurrentStateId != Starting && base.CanSpawnPlayer;

    /// <summary>In public rooms everybody has been given his team before he came.</summary>
    public override bool CanChangeTeam => !IsPublic;

    public override void OnGameInit()
    {
        base.OnGameInit();
        if (!IsPublic)
            return;
        PlaceOverviewCamera();
        RespawnOrSpectate();
    }

    // ---- votes ----

    public override bool IsVoteSupported => IsPublic;

    public override bool CanStartVote => PhotonNetwork.room!.GetRound() != HalfTime && IsInRound(PhotonNetwork.room!.GetGameStateId());

    // ---- what one carries ----

    protected override WeaponId[] GetWeaponIds() => [.. base.GetWeaponIds(), WeaponId.Defuser];

    protected override WeaponId[] GetBuyWeaponIds() => [.. base.GetBuyWeaponIds(), WeaponId.DefuseKit];

    protected override WeaponId[] GetEquipmentIds() => [WeaponId.Vest, WeaponId.VestAndHelmet];

    protected override void ConfigureSpawner(PlayerSpawner spawner)
    {
        base.ConfigureSpawner(spawner);
        (spawner.Armor, spawner.HasHelmet) = (0, false);
    }

    /// <summary>Everybody can defuse; who has bought a kit is twice as quick.</summary>
    protected override void GiveCtDefuseItem()
    {
        if (GetLocalTeam() == Team.Ct)
            SetPlayerWeapon(_savedDefuseKit ? WeaponId.DefuseKit : WeaponId.Defuser);
    }

    protected override void SaveWeapons()
    {
        if (ConsumeTeamSwap())
        {
            ClearSavedWeapons();
            return;
        }
        base.SaveWeapons();
        (Spawner.Armor, Spawner.HasHelmet) = (GetLocalPlayer().GetArmor(), GetLocalPlayer().HasHelmet());
        _savedDefuseKit = PlayerController!.Weaponry.Kit is { WeaponId: WeaponId.DefuseKit };
    }

    protected override void ClearSavedWeapons()
    {
        ConsumeTeamSwap();
        base.ClearSavedWeapons();
        (Spawner.Armor, Spawner.HasHelmet, _savedDefuseKit) = (0, false, false);
    }

    /// <summary>Nothing goes over from the first half: true once, when the first round after it begins.</summary>
    private bool ConsumeTeamSwap()
    {
        if (_isTeamSwapConsumed || !PhotonNetwork.room!.IsSwappedTeam())
            return false;
        return _isTeamSwapConsumed = true;
    }

    // ---- what the server tells ----

    protected override void OnChatManagerReady()
    {
        base.OnChatManagerReady();
        ChatManager.Instance.LogServerMessageHandler = FormatRankedBanMessage;
    }

    /// <summary>Somebody may not play ranked matches for a while.</summary>
    private static string FormatRankedBanMessage(object? content)
    {
        if (
            content is not Hashtable table
            || table[(byte)0] is not int actorId
            || table[(byte)2] is not int seconds
            || PhotonPlayer.Find(actorId) is not { } player
        )
            return "";
        return TextUtils.Format(Texts.Get("RankedDefuse/RankedIsBanned"), player.NickName, TimeUtils.FormatDuration(seconds * 1000L));
    }
}
