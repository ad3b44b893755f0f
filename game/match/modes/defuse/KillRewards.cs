using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>What a kill with any gun of a kind brings.</summary>
public sealed class DefuseGunTypeReward
{
    [Field]
    private GunType _gunType;

    [Field]
    private int _rewardMoney;

    public GunType GunType => _gunType;
    public int RewardMoney => _rewardMoney;
}

/// <summary>What a kill with one weapon brings, whatever its kind does.</summary>
public sealed class WeaponIdReward
{
    [Field]
    private WeaponId _weaponId;

    [Field]
    private int _rewardMoney;

    public WeaponId WeaponId => _weaponId;
    public int RewardMoney => _rewardMoney;
}
