using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>What everything costs and brings. Money is known to all through the room; each client adds up only what its own player gets.</summary>
public partial class DefuseController
{
    private static readonly Log _log = Log.GetLogger(typeof(DefuseController));

    /// <summary>Money in the first round.</summary>
    [Field]
    private int _startMoney;

    /// <summary>The most money that a player can have.</summary>
    [Field]
    private int _maxMoney;

    /// <summary>Money for each player of the team that wins a round.</summary>
    [Field]
    private int _winTeamReward;

    /// <summary>For a round that the bomb has decided.</summary>
    [Field]
    private int _winTeamRewardBomb;

    /// <summary>Money for each player of the team that loses a round.</summary>
    [Field]
    private int _lossReward;

    /// <summary>More for each further loss in a row.</summary>
    [Field]
    private int _consecutiveLossReward;

    /// <summary>The most money that a lost round brings.</summary>
    [Field]
    private int _maxLossReward;

    /// <summary>Money for the player who plants the bomb.</summary>
    [Field]
    private int _bombPlantReward;

    /// <summary>Money for each terrorist when the bomb is planted.</summary>
    [Field]
    private int _bombPlantTeamReward;

    /// <summary>Money for the player who defuses the bomb.</summary>
    [Field]
    private int _bombDefusedReward;

    /// <summary>Money for a kill, by kinds of guns.</summary>
    [Field]
    private DefuseGunTypeReward[] _gunTypeRewards = [];

    /// <summary>Money for a kill with single weapons; it goes before that of their kind.</summary>
    [Field]
    private WeaponIdReward[] _weaponIdRewards = [];

    // Points of the personal score:

    /// <summary>Points for a kill.</summary>
    [Field]
    private int _killPoints;

    /// <summary>Points for an assist.</summary>
    [Field]
    private int _assistancePoints;

    /// <summary>Points for a suicide.</summary>
    [Field]
    private int _suicidePoints;

    /// <summary>Points for planting the bomb.</summary>
    [Field]
    private int _bombPlantPoints;

    /// <summary>Points for the player whose planted bomb explodes.</summary>
    [Field]
    private int _bombExplodesPoints;

    /// <summary>Points for defusing the bomb.</summary>
    [Field]
    private int _defusingBombPoints;

    /// <summary>Seconds from the beginning of the round.</summary>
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

    // ---- what one earns ----

    public int GetStartMoney() => _startMoney;

    protected void AddMoney(int amount) => GetLocalPlayer().SetMoney(Math.Min(_maxMoney, GetLocalPlayer().GetMoney() + amount));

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

    /// <summary>All blades are paid like the plain knife.</summary>
    public int GetKillReward(WeaponParameters weapon)
    {
        var id = weapon.Id.IsKnife() ? WeaponId.Knife : weapon.Id;
        if (_rewardsByWeapon.TryGetValue(id, out var reward) || _rewardsByGunType.TryGetValue(id.GetGunType(), out reward))
            return reward;
        _log.WarningFormat("{0} kill reward not set!", weapon.Id);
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

    /// <summary>On every client, when the result is shown.</summary>
    public void RoundFinished(Team winTeam, PhotonPlayer? mvp, MvpReason mvpReason)
    {
        if (GetLocalTeam() is Team.Ct or Team.Tr)
            Earn(MoneyEarnedArgs.ForRound(GetLocalTeam() == winTeam ? GetWinReward(mvpReason) : GetLossReward(winTeam)));
        PlaySoundEvent(winTeam == Team.Tr ? _defuseSoundEvents.TrWin : _defuseSoundEvents.CtWin);
        if (IsMatchWon())
            SoundManager.Instance.StartGameModeMusic();
    }

    private int GetWinReward(MvpReason mvpReason) =>
        mvpReason is MvpReason.PlantingBomb or MvpReason.DefusingBomb ? _winTeamRewardBomb : _winTeamReward;

    private int GetLossReward(Team winTeam)
    {
        var (team, players) = (GetLocalTeam(), PhotonNetwork.playerList);
        // Players who survive until time is up without planting the bomb get no money.
        var hasHidden = team == Team.Tr && !GetLocalPlayer().IsDead() && !players.IsAllDead(winTeam) && !BombManager.Instance.IsPlanted();
        var furtherLosses = PhotonNetwork.room!.GetTeamLosses(team) - 1;
        return hasHidden ? 0 : Math.Min(_maxLossReward, _lossReward + _consecutiveLossReward * furtherLosses);
    }

    // ---- what one buys ----

    protected override WeaponShop? CreateShop() => new DefuseShop(this);

    public override bool IsWeaponDropSupported => true;
}
