using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>A weapon and the kills that it takes to get the next one.</summary>
public sealed class ArmsRaceWeapon
{
    [Field]
    private int _score = 1;

    [Field]
    private WeaponId _ctId;

    [Field]
    private WeaponId _trId;

    /// <summary>The number of kills for the next weapon, at most 8.</summary>
    public int Score => _score;
    public WeaponId CtId => _ctId;
    public WeaponId TrId => _trId;

    public WeaponId IdFor(Team team) => team == Team.Ct ? _ctId : _trId;
}
