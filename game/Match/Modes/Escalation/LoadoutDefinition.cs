using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>A set of weapons that players can choose for a round.</summary>
public sealed class LoadoutDefinition : DataAsset
{
    /// <summary>Whether it is offered.</summary>
    [Field]
    private bool _enabled = true;

    [Field]
    private WeaponId _primaryWeapon;

    /// <summary>Whether it includes a pistol.</summary>
    [Field]
    private bool _secondaryWeaponEnabled = true;

    [Field]
    private WeaponId _secondaryWeapon;

    /// <summary>The grenades.</summary>
    [Field]
    private WeaponId[] _otherSlots = [];

    /// <summary>The team that can get it. None means both.</summary>
    [Field]
    private Team _availableTeam;

    /// <summary>The first round in which it is offered.</summary>
    [Field]
    private int _availableRoundA = 1;

    /// <summary>The last round in which players can get this set.</summary>
    [Field]
    private int _availableRoundB = 99;

    /// <summary>Sets with a higher weight are offered more often.</summary>
    [Field]
    private int _weight = 10;

    public bool Enabled => _enabled;
    public WeaponId PrimaryWeapon => _primaryWeapon;
    public bool SecondaryWeaponEnabled => _secondaryWeaponEnabled;
    public WeaponId SecondaryWeapon => _secondaryWeapon;
    public WeaponId[] OtherSlots => _otherSlots;
    public int Weight => _weight;

    /// <param name="round">The round, or 0 before the first one.</param>
    public bool IsAvailable(Team team, int round) =>
        (round == 0 || round >= _availableRoundA && round <= _availableRoundB) && (_availableTeam == Team.None || _availableTeam == team);
}

/// <summary>An additional choice for the MVP of the last round: a set with one more grenade.</summary>
/// <param name="WeaponId">The grenade, or null if the set already has all of them.</param>
public sealed record MvpBonus(LoadoutDefinition Loadout, WeaponId? WeaponId)
{
    /// <summary>Adds the first grenade that the set lacks.</summary>
    public static MvpBonus For(LoadoutDefinition loadout)
    {
        WeaponId[] grenades = [Weapons.WeaponId.GrenadeFlash, Weapons.WeaponId.GrenadeHE, Weapons.WeaponId.GrenadeSmoke];
        var missing = grenades.Except(loadout.OtherSlots).ToArray();
        return new MvpBonus(loadout, missing.Length > 0 ? missing[0] : null);
    }
}
