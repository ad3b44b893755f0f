using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>What a kill with any gun of a kind brings.</summary>
public sealed class DefuseGunTypeReward
{
    /// <summary>The kind of gun that killed.</summary>
    [Field]
    private GunType _gunType;

    /// <summary>Money for each kill.</summary>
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

    /// <summary>Money for each kill.</summary>
    [Field]
    private int _rewardMoney;

    public WeaponId WeaponId => _weaponId;
    public int RewardMoney => _rewardMoney;
}
