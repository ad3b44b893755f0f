using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Money and points. All players' money is in the room's properties, but each client changes only its own player's.</summary>
public partial class DefuseController
{
    private static readonly Log _log = Log.GetLogger(nameof(DefuseController));

    /// <summary>The money in the first round.</summary>
    [Field]
    private int _startMoney;

    /// <summary>The most money that a player can have.</summary>
    [Field]
    private int _maxMoney;

    /// <summary>The money for each player of the team that wins a round.</summary>
    [Field]
    private int _winTeamReward;

    /// <summary>The money for each winner if the bomb has decided the round.</summary>
    [Field]
    private int _winTeamRewardBomb;

    /// <summary>The money for each player of the team that loses a round.</summary>
    [Field]
    private int _lossReward;

    /// <summary>The additional money for each further loss in a row.</summary>
    [Field]
    private int _consecutiveLossReward;

    /// <summary>The largest amount for a lost round.</summary>
    [Field]
    private int _maxLossReward;

    /// <summary>The money for the player who plants the bomb.</summary>
    [Field]
    private int _bombPlantReward;

    /// <summary>The money for each raider when the bomb is planted.</summary>
    [Field]
    private int _bombPlantTeamReward;

    /// <summary>The money for the player who defuses the bomb.</summary>
    [Field]
    private int _bombDefusedReward;

    /// <summary>The money for a kill by kind of gun.</summary>
    [Field]
    private DefuseGunTypeReward[] _gunTypeRewards = [];

    /// <summary>The money for a kill with certain weapons. It replaces that of their kind.</summary>
    [Field]
    private WeaponIdReward[] _weaponIdRewards = [];

    // The points of the personal score:

    /// <summary>The points for a kill.</summary>
    [Field]
    private int _killPoints;

    /// <summary>The points for an assist.</summary>
    [Field]
    private int _assistancePoints;

    /// <summary>The points for a suicide.</summary>
    [Field]
    private int _suicidePoints;

    /// <summary>The points for planting the bomb.</summary>
    [Field]
    private int _bombPlantPoints;

    /// <summary>The points for the player whose bomb explodes.</summary>
    [Field]
    private int _bombExplodesPoints;

    /// <summary>The points for defusing the bomb.</summary>
    [Field]
    private int _defusingBombPoints;

    /// <summary>How long players can buy weapons after the beginning of the round, in seconds.</summary>
    [Field]
    private float _weaponBuyTime;

    private readonly Dictionary<GunType, int> _rewardsByGunType = [];
    private readonly Dictionary<WeaponId, int> _rewardsByWeapon = [];

    public GameEvent<MoneyEarnedArgs> MoneyEarnedEvent { get; } = new();

    protected override void InitWeapons()
    {
        base.InitWeapons();
        BombParameters = (BombParameters)GetWeaponParameters(WeaponId.Bomb);
        DefuseKitParameters = (DefuseKitParameters)GetWeaponParameters(WeaponId.DefuseKit);
        foreach (var reward in _gunTypeRewards)
            _rewardsByGunType[reward.GunType] = reward.RewardMoney;
        foreach (var reward in _weaponIdRewards)
            _rewardsByWeapon[reward.WeaponId] = reward.RewardMoney;
    }

    public int GetStartMoney() => _startMoney;

    /// <summary>Adds to the local player's money, up to the maximum. A price is a negative amount.</summary>
    public void AddMoney(int amount) => GetLocalPlayer().AddMoney(Math.Min(amount, _maxMoney - GetLocalPlayer().GetMoney()));

    private void Earn(MoneyEarnedArgs earned)
    {
        AddMoney(earned.Amount);
        MoneyEarnedEvent.Raise(earned);
    }

    protected override void OnLocalPlayerKilled(HitEvent hit)
    {
        if (hit.Weapon.Id == WeaponId.Bomb || hit.Victim.IsLocal)
            return;
        base.OnLocalPlayerKilled(hit);
        GetLocalPlayer().AddRoundKill();
        GetLocalPlayer().AddScore(_killPoints);
        Earn(MoneyEarnedArgs.ForKill(GetKillReward(hit.Weapon), hit.Weapon.Id));
        PlaySoundEvent(_defuseSoundEvents.KillSound);
    }

    protected override void OnLocalPlayerAssist(HitEvent hit)
    {
        base.OnLocalPlayerAssist(hit);
        GetLocalPlayer().AddRoundAssist();
        GetLocalPlayer().AddScore(_assistancePoints);
    }

    protected override void OnLocalSuicide()
    {
        base.OnLocalSuicide();
        GetLocalPlayer().AddScore(_suicidePoints);
    }

    /// <summary>Returns the money for a kill. All knives count like the default one.</summary>
    public int GetKillReward(WeaponParameters weapon)
    {
        var id = weapon.Id.IsKnife() ? WeaponId.Knife : weapon.Id;
        if (_rewardsByWeapon.TryGetValue(id, out var reward) || _rewardsByGunType.TryGetValue(id.GetGunType(), out reward))
            return reward;
        _log.Warning($"{weapon.Id} kill reward not set!");
        return 0;
    }

    /// <summary>The player who plants the bomb also gets the reward of the whole team.</summary>
    private void RewardPlant(PhotonPlayer? planter)
    {
        if (planter is { IsLocal: true })
        {
            Earn(MoneyEarnedArgs.ForPlant(_bombPlantReward));
            planter.AddScore(_bombPlantPoints);
        }
        if (GetLocalTeam() == Team.Tr)
            Earn(MoneyEarnedArgs.ForRound(_bombPlantTeamReward));
    }

    private void RewardDefuse(PhotonPlayer defuser)
    {
        Earn(MoneyEarnedArgs.ForDefuse(_bombDefusedReward));
        defuser.AddScore(_defusingBombPoints);
    }

    /// <summary>Called on every client when the result of a round is shown.</summary>
    public void RoundFinished(Team winTeam, PhotonPlayer? mvp, MvpReason mvpReason)
    {
        PayRounds();
        PlaySoundEvent(winTeam == Team.Tr ? _defuseSoundEvents.TrWin : _defuseSoundEvents.CtWin);
        if (IsMatchWon())
            SoundManager.Instance.StartGameModeMusic();
    }

    /// <summary>
    /// Pays for all rounds that the player has no money for yet. That is the last one, or more if they have started the game again and
    /// returned to the match.
    /// </summary>
    private void PayRounds()
    {
        var (player, results) = (GetLocalPlayer(), PhotonNetwork.room!.GetRoundResults());
        // At half-time, everybody gets the same money again.
        var half = PhotonNetwork.room!.IsSwappedTeam() ? MaxRounds / 2 : 0;
        if (GetLocalTeam() is Team.Ct or Team.Tr)
            for (var round = Math.Max(player.GetPaidRounds(), half); round < results.Length; round++)
                Earn(MoneyEarnedArgs.ForRound(GetRoundReward(results[half..(round + 1)], isOver: round + 1 < results.Length)));
        player.SetPaidRounds(results.Length);
    }

    /// <param name="results">The results of this half up to the round.</param>
    /// <param name="isOver">Whether there was another round since.</param>
    private int GetRoundReward((Team Winner, MvpReason Reason)[] results, bool isOver)
    {
        var (winner, reason) = results[^1];
        if (winner == GetLocalTeam())
            return GetWinReward(reason);
        var losses = results.Reverse().TakeWhile(result => result.Winner == winner).Count();
        return !isOver && CurrentStateId == MatchStates.RoundEnd && HasHidden(winner) ? 0 : GetLossRewardAfter(losses - 1);
    }

    private int GetWinReward(MvpReason mvpReason) =>
        mvpReason is MvpReason.PlantingBomb or MvpReason.DefusingBomb ? _winTeamRewardBomb : _winTeamReward;

    /// <summary>Raiders who survive until time is up without planting the bomb get no money.</summary>
    private bool HasHidden(Team winner) =>
        GetLocalTeam() == Team.Tr
        && !GetLocalPlayer().IsDead()
        && !PhotonNetwork.playerList.IsAllDead(winner)
        && !BombManager.Instance.IsPlanted();

    /// <summary>The money for each player of the team if it loses the current round.</summary>
    public int GetNextLossReward(Team team) => GetLossRewardAfter(PhotonNetwork.room!.GetTeamLosses(team));

    private int GetLossRewardAfter(int losses) => Math.Min(_maxLossReward, _lossReward + _consecutiveLossReward * losses);

    protected override WeaponShop? CreateShop() => new DefuseShop(this, _weaponBuyTime);

    public override bool IsWeaponDropSupported => true;
}
