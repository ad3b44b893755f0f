using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>The reward for a kill with a kind of gun.</summary>
public sealed class DefuseGunTypeReward
{
    /// <summary>The kind of gun.</summary>
    [Field]
    private GunType _gunType;

    /// <summary>Money for each kill.</summary>
    [Field]
    private int _rewardMoney;

    public GunType GunType => _gunType;
    public int RewardMoney => _rewardMoney;
}

/// <summary>The reward for a kill with a certain weapon. It replaces that of its kind.</summary>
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
