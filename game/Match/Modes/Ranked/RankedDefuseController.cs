using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>
/// Ranked defusal. Armour and kits cost money and are kept like weapons, and the teams change sides at half-time. In public rooms the
/// room's server forms the teams, starts the match, decides the result and rates the players. Private matches work like any other.
/// </summary>
public class RankedDefuseController : DefuseController
{
    /// <summary>The length of the countdown before the teams change sides, in seconds.</summary>
    [Field]
    private float _teamSwapDuration;

    /// <summary>How long the new sides are shown, in seconds.</summary>
    [Field]
    private float _teamSwapEndDuration;

    /// <summary>How long the match waits for missing players, in seconds.</summary>
    [Field]
    private float _waitingForRoomFillTime;

    /// <summary>How long to wait for the server's rating, in seconds.</summary>
    [Field]
    private float _matchEndRequestDuration;

    /// <summary>How long the reason for a cancelled match is shown, in seconds.</summary>
    [Field]
    private float _gameFailedDuration;

    /// <summary>How long the new rank is shown, in seconds.</summary>
    [Field]
    private float _rankAssignmentDuration;

    private bool _savedDefuseKit;
    private bool _isTeamSwapConsumed;

    private static bool IsPublic => PhotonNetwork.room!.GetGameType() == GameType.Public;

    private int HalfTime => MaxRounds / 2;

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

    /// <summary>Called on the master client when the teams have changed sides.</summary>
    protected virtual void OnTeamsSwapped() { }

    protected override bool IsWarmupState(IGameStateHandler? state) => base.IsWarmupState(state) || state is { Id: RoomFill };

    public override bool KeepsPlaceOfLeavers => IsPublic;

    protected override bool CanSpawnPlayer => CurrentStateId != Starting && base.CanSpawnPlayer;

    /// <summary>Not in public rooms, where the server assigns the teams.</summary>
    public override bool CanChangeTeam => !IsPublic;

    public override void OnGameInit()
    {
        base.OnGameInit();
        if (!IsPublic)
            return;
        PlaceOverviewCamera();
        RespawnOrSpectate();
    }

    public override bool IsVoteSupported => IsPublic;

    public override bool CanStartVote => PhotonNetwork.room!.GetRound() != HalfTime && IsInRound(PhotonNetwork.room!.GetGameStateId());

    protected override WeaponId[] GetWeaponIds() => [.. base.GetWeaponIds(), WeaponId.Defuser];

    protected override WeaponId[] GetBuyWeaponIds() => [.. base.GetBuyWeaponIds(), WeaponId.DefuseKit];

    protected override WeaponId[] GetEquipmentIds() => [WeaponId.Vest, WeaponId.VestAndHelmet];

    protected override void ConfigureSpawner(PlayerSpawner spawner)
    {
        base.ConfigureSpawner(spawner);
        (spawner.Armor, spawner.HasHelmet) = (0, false);
    }

    /// <summary>Gives the player a way to defuse. With a bought kit it is twice as fast.</summary>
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

    /// <summary>Returns true once, in the first round after half-time. Nothing is kept from the first half.</summary>
    private bool ConsumeTeamSwap()
    {
        if (_isTeamSwapConsumed || !PhotonNetwork.room!.IsSwappedTeam())
            return false;
        return _isTeamSwapConsumed = true;
    }

    protected override void OnChatManagerReady()
    {
        base.OnChatManagerReady();
        ChatManager.Instance.LogServerMessageHandler = FormatRankedBanMessage;
    }

    /// <summary>Formats the message about a player's ban from ranked matches.</summary>
    private static string FormatRankedBanMessage(object? content)
    {
        if (
            content is not Hashtable table
            || table[MatchEvents.BannedPlayer] is not int actorId
            || table[MatchEvents.BanSeconds] is not int seconds
            || PhotonPlayer.Find(actorId) is not { } player
        )
            return "";
        return TextUtils.Format(Texts.Get("RankedDefuse/RankedIsBanned"), player.NickName, TimeUtils.FormatDuration(seconds * 1000L));
    }
}
