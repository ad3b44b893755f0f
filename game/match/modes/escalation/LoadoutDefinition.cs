using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>A set of weapons that can be chosen for a round.</summary>
public sealed class LoadoutDefinition : DataAsset
{
    /// <summary>Players can get this set.</summary>
    [Field]
    private bool _enabled = true;

    [Field]
    private WeaponId _primaryWeapon;

    /// <summary>The set contains a pistol.</summary>
    [Field]
    private bool _secondaryWeaponEnabled = true;

    [Field]
    private WeaponId _secondaryWeapon;

    /// <summary>Grenades.</summary>
    [Field]
    private WeaponId[] _otherSlots = [];

    /// <summary>None if both teams can get this set.</summary>
    [Field]
    private Team _availableTeam;

    /// <summary>The first round in which players can get this set.</summary>
    [Field]
    private int _availableRoundA = 1;

    /// <summary>The last round in which players can get this set.</summary>
    [Field]
    private int _availableRoundB = 99;

    /// <summary>A higher weight makes the set more likely.</summary>
    [Field]
    private int _weight = 10;

    public bool Enabled => _enabled;
    public WeaponId PrimaryWeapon => _primaryWeapon;
    public bool SecondaryWeaponEnabled => _secondaryWeaponEnabled;
    public WeaponId SecondaryWeapon => _secondaryWeapon;
    public WeaponId[] OtherSlots => _otherSlots;
    public int Weight => _weight;

    /// <param name="round">0 before the first round.</param>
    public bool IsAvailable(Team team, int round) =>
        (round == 0 || round >= _availableRoundA && round <= _availableRoundB) && (_availableTeam == Team.None || _availableTeam == team);
}

/// <summary>An extra choice for the best player of the last round: a set with one more grenade.</summary>
/// <param name="WeaponId">The extra grenade. Null if the set already has all of them.</param>
public sealed record MvpBonus(LoadoutDefinition Loadout, WeaponId? WeaponId)
{
    /// <summary>Adds the first grenade that the set does not have.</summary>
    public static MvpBonus For(LoadoutDefinition loadout)
    {
        WeaponId[] grenades = [Weapons.WeaponId.GrenadeFlash, Weapons.WeaponId.GrenadeHE, Weapons.WeaponId.GrenadeSmoke];
        var missing = grenades.Except(loadout.OtherSlots).ToArray();
        return new MvpBonus(loadout, missing.Length > 0 ? missing[0] : null);
    }
}
